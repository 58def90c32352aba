using Xunit.Sdk;
using Xunit.v3;

// The program has one scene and one clock, so its tests take turns.
[assembly: Parallelization(Mode = ParallelMode.None)]
