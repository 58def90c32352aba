using Hollowmarch.Ecs.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;
using Xunit;

namespace Hollowmarch.Ecs.Tests;

public sealed class GeneratorTests
{
    private const string Source = """
        using Hollowmarch.Ecs;
        class WoodAttribute : ContextAttribute;
        [Wood] class OakComponent : IComponent;
        [Wood, Event(EventTarget.Any, EventType.Removed)] class Elm : IComponent { public int rings; }
        """;

    [Theory]
    [InlineData("Oak Elm AnyElmRemovedListener")]
    [InlineData("Elm AnyElmRemovedListener", "The component Oak is missing from the catalogue Wood.components")]
    [InlineData("Oak Elm", "The component AnyElmRemovedListener is missing from the catalogue Wood.components")]
    [InlineData("Oak Elm AnyElmRemovedListener Ash", "The catalogue Wood.components names Ash, but no such component belongs to the context Wood")]
    [InlineData("Oak Elm Oak AnyElmRemovedListener", "The catalogue Wood.components names Oak twice")]
    public void Catalogues_and_classes_must_agree(string catalogue, params string[] expected)
    {
        var result = StartDriver(catalogue).RunGenerators(Compile(Source), Cancellation).GetRunResult();

        Assert.Equal(expected, result.Diagnostics.Select(diagnostic => diagnostic.GetMessage()));
        Assert.All(result.Diagnostics, diagnostic => Assert.Equal(DiagnosticSeverity.Error, diagnostic.Severity));
    }

    /// <summary>Typing elsewhere must not write all this code again at each key.</summary>
    [Fact]
    public void Nothing_is_written_again_while_components_stay_the_same()
    {
        var driver = StartDriver("Oak Elm AnyElmRemovedListener").RunGenerators(Compile(Source), Cancellation);
        var result = driver.RunGenerators(Compile(Source, "[System.Obsolete] class Saw;"), Cancellation).GetRunResult();

        var outputs = result.Results.Single().TrackedOutputSteps.SelectMany(step => step.Value).SelectMany(run => run.Outputs).ToArray();
        Assert.NotEmpty(outputs);
        Assert.All(outputs, output => Assert.Equal(IncrementalStepRunReason.Cached, output.Reason));
    }

    private static CancellationToken Cancellation => TestContext.Current.CancellationToken;

    private static GeneratorDriver StartDriver(string catalogue) => CSharpGeneratorDriver.Create(
        [new EcsGenerator().AsSourceGenerator()],
        [new Catalogue(catalogue.Replace(' ', '\n'))],
        driverOptions: new GeneratorDriverOptions(IncrementalGeneratorOutputKind.None, trackIncrementalGeneratorSteps: true));

    private static CSharpCompilation Compile(params string[] sources) => CSharpCompilation.Create(
        "wood",
        sources.Select(source => CSharpSyntaxTree.ParseText(source, cancellationToken: Cancellation)),
        ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
            .Split(Path.PathSeparator)
            .Select(path => MetadataReference.CreateFromFile(path)));

    private sealed class Catalogue(string text) : AdditionalText
    {
        public override string Path => "Wood.components";

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
