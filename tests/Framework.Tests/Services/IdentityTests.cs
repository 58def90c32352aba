using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class IdentityTests : IDisposable
{
    private const string Duplicate = "521214d453fe36d20ac094dec9916bbd";
    private const string Known = "0123456789abcdef0123456789abcdef";

    private readonly HeadlessHost host = new();

    public void Dispose()
    {
        host.Dispose();
        QVApp.Reset();
    }

    [Theory]
    [InlineData(null, true, false)]
    [InlineData("", false, false)]
    [InlineData(Duplicate, false, false)]
    [InlineData(Known, false, true)]
    public void User_id_is_made_once_and_replaced_only_when_it_is_nobodys(string? stored, bool firstInstall, bool kept)
    {
        if (stored != null)
            new PersistencyService(new PreferencesAdapter()).SetString("userService_UserId", stored, true);

        var user = Start<IUserService>();

        Assert.Equal(firstInstall, user.IsFirstInstall());
        Assert.Equal(kept, user.GetUserID() == stored);
        Assert.NotEqual(Duplicate, user.GetUserID());
        Assert.Matches("^[0-9a-f]{32}$", user.GetUserID());
        var next = Start<IUserService>();
        Assert.Equal((user.GetUserID(), false), (next.GetUserID(), next.IsFirstInstall()));
    }

    [Fact]
    public void Without_a_store_the_id_lasts_for_the_run()
    {
        var user = new UserService();

        Assert.Equal(user.GetUserID(), user.GetUserID());
        Assert.False(user.IsFirstInstall());
    }

    [Theory]
    [InlineData("")]
    [InlineData("[1")]
    [InlineData("{\"google_play_id\":\"\"}")]
    public void Device_id_is_made_when_the_map_has_none_and_platform_ids_are_given_once(string map)
    {
        new PersistencyService(new PreferencesAdapter()).SetString("rori/id/idmap", map, true);

        var ids = Start<IIDService>();
        Assert.True(ids.AssignGooglePlayID("A"));
        Assert.False(ids.AssignGooglePlayID("B"));
        var next = Start<IIDService>();

        Assert.Matches("^[0-9a-f]{32}$", next.GetQVDeviceID());
        Assert.Equal((ids.GetQVDeviceID(), "A", null), (next.GetQVDeviceID(), next.GetGooglePlayID(), next.GetFacebookID()));
    }

    /// <summary>Starts the services as a new run of the program would.</summary>
    private static T Start<T>() where T : IService
    {
        ServiceLocator.Reset();
        ServiceLocator.Instance.LoadServices(new()
        {
            [typeof(IPersistencyService)] = new PersistencyService(new PreferencesAdapter()),
            [typeof(IUserService)] = new UserService(),
            [typeof(IIDService)] = new IDService(),
        });
        return ServiceLocator.Instance.GetService<T>();
    }
}
