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
        var compilation = CSharpCompilation.Create(
            "wood",
            [CSharpSyntaxTree.ParseText(Source, cancellationToken: TestContext.Current.CancellationToken)],
            ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
                .Split(Path.PathSeparator)
                .Select(path => MetadataReference.CreateFromFile(path)));

        var result = CSharpGeneratorDriver.Create(new EcsGenerator())
            .AddAdditionalTexts([new Catalogue(catalogue.Replace(' ', '\n'))])
            .RunGenerators(compilation, TestContext.Current.CancellationToken)
            .GetRunResult();

        Assert.Equal(expected, result.Diagnostics.Select(diagnostic => diagnostic.GetMessage()));
        Assert.All(result.Diagnostics, diagnostic => Assert.Equal(DiagnosticSeverity.Error, diagnostic.Severity));
    }

    private sealed class Catalogue(string text) : AdditionalText
    {
        public override string Path => "Wood.components";

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
