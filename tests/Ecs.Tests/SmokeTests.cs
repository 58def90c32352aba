using Xunit;
namespace Hollowmarch.Ecs.Tests;

public class SmokeTests { [Fact] public void Runs() => Assert.True(true); }
