/*
 * Loads small fake services through the shared ServiceLocator and checks the order of their start,
 * the filling of dependencies, and the handling of failures. The fakes derived from Recorded write
 * their calls into one static list, which the constructor empties before each test. The locator is
 * a singleton as well, so QVApp.Reset runs after each test.
 */
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class ServiceLocatorTests : IDisposable
{
    private static readonly List<string> Calls = [];

    public ServiceLocatorTests() => Calls.Clear();

    public void Dispose() => QVApp.Reset();

    [Fact]
    public void A_dependency_starts_completely_and_once_before_its_user()
    {
        IHelper? announced = null;
        // Asked for before any helper is loaded, so the callback has to be kept until the service
        // is there.
        ServiceLocator.Instance.GetServiceAsync<IHelper>(helper => announced = helper);

        var helper = new Helper();
        var user = new User();
        // The user stands first in the batch, so plain batch order would wake it too early. The
        // helper must be pulled forward and then not started again at its own entry.
        ServiceLocator.Instance.LoadServices(new() { [typeof(IUser)] = user, [typeof(IHelper)] = helper });

        Assert.Equal(["Helper awake", "Helper start", "User awake", "User start"], Calls);
        Assert.Same(helper, user.Helper);
        Assert.Same(helper, announced);
        Assert.Equal(EnumServiceStatus.STARTED, ServiceLocator.Instance.GetServiceStatus(typeof(IUser)));
    }

    [Fact]
    public void A_service_that_fails_is_left_out_and_the_others_start()
    {
        // The broken service comes first, so the helper starts only if loading goes on after the
        // exception. LoadServices itself does not throw.
        ServiceLocator.Instance.LoadServices(new() { [typeof(IBroken)] = new Broken(), [typeof(IHelper)] = new Helper() });

        Assert.False(ServiceLocator.Instance.HasService<IBroken>());
        Assert.True(ServiceLocator.Instance.HasService<IHelper>());
        var error = Assert.Throws<QVException>(static () => ServiceLocator.Instance.GetService<IBroken>());
        Assert.Equal(60400003, error.ErrorCode);
    }

    [Fact]
    public void Batches_that_cannot_work_are_refused()
    {
        // The three batches are refused for different reasons: a dependency that is not there, a
        // service that depends on itself, and an instance that does not implement the interface it
        // is registered under.
        Assert.Equal(60400004, ErrorOf(new() { [typeof(IUser)] = new User() }));
        Assert.Equal(60400015, ErrorOf(new() { [typeof(ICircle)] = new Circle() }));
        Assert.Equal(60400016, ErrorOf(new() { [typeof(IHelper)] = new Broken() }));

        static int ErrorOf(OrderedDictionary<Type, IService> batch) =>
            Assert.Throws<QVException>(() => ServiceLocator.Instance.LoadServices(batch)).ErrorCode;
    }

    private interface IHelper : IService;

    private interface IUser : IService;

    private interface IBroken : IService;

    private interface ICircle : IService;

    private abstract class Recorded : AbstractService
    {
        /// <summary>
        /// GetType gives the concrete class, so the list reads "Helper awake" although the method
        /// is inherited.
        /// </summary>
        public override void Awake() => Calls.Add(GetType().Name + " awake");

        public override void Start() => Calls.Add(GetType().Name + " start");
    }

    private sealed class Helper : Recorded, IHelper;

    private sealed class User : Recorded, IUser
    {
        /// <summary>
        /// The locator fills this field from the attribute before the service is used; the first
        /// test compares it with the loaded helper.
        /// </summary>
        [ServiceDependency(typeof(IHelper))]
        public IHelper Helper = null!;
    }

    private sealed class Broken : AbstractService, IBroken
    {
        public override void Start() => throw new IOException("no disk");
    }

    private sealed class Circle : AbstractService, ICircle
    {
        [ServiceDependency(typeof(ICircle))]
        public ICircle Other = null!;
    }
}
