/*
 * Checks what RododurididSDKService tells its callers when a StandInLocation server answers,
 * answers with nothing or fails. A case starts the framework, sets the server's address and fault,
 * loads the service, asks both questions without waiting in between and runs the host before it
 * looks at the answers.
 */
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class LocationServiceTests : IDisposable
{
    private readonly FrameworkHost framework = new();

    public void Dispose() => framework.Dispose();

    /// <summary>A reply without a signature counts, a reply without an address does not.</summary>
    [Theory]
    [InlineData("203.0.113.7", StandInFault.None, "203.0.113.7", "203.0.113.7 US CA")]
    [InlineData("", StandInFault.None, "error", "error")]
    [InlineData("203.0.113.7", StandInFault.Refuses, "error", "error")]
    [InlineData("203.0.113.7", StandInFault.Babbles, "error", "error")]
    [InlineData("203.0.113.7", StandInFault.Hangs, "error", "error")]
    public void Each_question_has_one_answer(string address, StandInFault fault, string asAddress, string asPlace)
    {
        FrameworkHost.Start();
        var server = Backend.Current.StandIn.Get<StandInLocation>();
        (server.IpAddress, server.Fault) = (address, fault);
        ServiceLocator.Instance.LoadServices(new() { [typeof(IRododurididSDKService)] = new RododurididSDKService() });
        var service = ServiceLocator.Instance.GetService<IRododurididSDKService>();
        // Lists show how often a callback came: a second answer, or a success followed by an
        // error, would fail the comparison.
        List<string> addresses = [], places = [];

        service.GetPublicIP(addresses.Add, () => addresses.Add("error"));
        service.GetPublicIPAndLocation((ip, country, location) => places.Add($"{ip} {country} {location}"), () => places.Add("error"));
        // The server that hangs never answers, so the service has to give up by itself within
        // these six seconds.
        framework.Host.Run(6);

        Assert.Equal([asAddress], addresses);
        Assert.Equal([asPlace], places);
    }
}
