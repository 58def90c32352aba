/*
 * Passes whenever the test project builds and its tests are run.
 */
using Xunit;
namespace Hollowmarch.Framework.Tests;

public class SmokeTests { [Fact] public void Runs() => Assert.True(true); }
