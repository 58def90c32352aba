using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Hollowmarch.Ecs.Generator;

/// <summary>Reads a component class and its attributes.</summary>
internal static class ComponentReader
{
    private const string Library = "Hollowmarch.Ecs";

    private static readonly SymbolDisplayFormat TypeFormat = SymbolDisplayFormat.FullyQualifiedFormat.AddMiscellaneousOptions(
        SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier);

    public static bool IsCandidate(SyntaxNode node) => node is ClassDeclarationSyntax { AttributeLists.Count: > 0 };

    /// <summary>The component, or null when the class belongs to no context.</summary>
    public static ComponentClass? Read(GeneratorSyntaxContext syntax, CancellationToken cancellation)
    {
        var declaration = (ClassDeclarationSyntax)syntax.Node;
        if (syntax.SemanticModel.GetDeclaredSymbol(declaration, cancellation) is not INamedTypeSymbol type)
            return null;

        var attributes = type.GetAttributes();
        var contexts = attributes.Where(IsContext).Select(attribute => Trim(attribute.AttributeClass!.Name, "Attribute")).ToArray();
        if (contexts.Length == 0)
            return null;

        var events = attributes.Where(attribute => Is(attribute, "EventAttribute")).Select(ReadEvent).ToArray();
        var cleanup = attributes.FirstOrDefault(attribute => Is(attribute, "CleanupAttribute"));
        var identifier = declaration.Identifier;
        return new ComponentClass(
            Trim(type.Name, "Component"),
            type.ToDisplayString(TypeFormat),
            new(contexts),
            new(ReadFields(type).ToArray()),
            new(events),
            attributes.Any(attribute => Is(attribute, "UniqueAttribute")),
            cleanup == null ? Cleanup.None : ValueName(cleanup.ConstructorArguments[0]) == "DestroyEntity" ? Cleanup.DestroyEntity : Cleanup.RemoveComponent,
            new Place(identifier.SyntaxTree!.FilePath, identifier.Span, identifier.GetLocation().GetLineSpan().Span));
    }

    private static IEnumerable<Field> ReadFields(INamedTypeSymbol type)
    {
        var inherited = type.BaseType is { SpecialType: not SpecialType.System_Object } parent ? ReadFields(parent) : [];
        var own = type.GetMembers().OfType<IFieldSymbol>()
            .Where(field => field is { DeclaredAccessibility: Accessibility.Public, IsStatic: false, IsReadOnly: false })
            .Select(field => new Field(field.Name, field.Type.ToDisplayString(TypeFormat), ReadIndex(field)));
        return inherited.Concat(own);
    }

    private static IndexKind ReadIndex(IFieldSymbol field)
    {
        var attributes = field.GetAttributes();
        return attributes.Any(attribute => Is(attribute, "PrimaryEntityIndexAttribute")) ? IndexKind.Primary
            : attributes.Any(attribute => Is(attribute, "EntityIndexAttribute")) ? IndexKind.Plain
            : IndexKind.None;
    }

    private static Event ReadEvent(AttributeData attribute)
    {
        var arguments = attribute.ConstructorArguments;
        return new Event(ValueName(arguments[0]) == "Any", ValueName(arguments[1]) == "Removed", (int)arguments[2].Value!);
    }

    private static string? ValueName(TypedConstant value) => value.Type!.GetMembers().OfType<IFieldSymbol>()
        .First(field => Equals(field.ConstantValue, value.Value)).Name;

    private static bool IsContext(AttributeData attribute) =>
        attribute.AttributeClass?.BaseType is { Name: "ContextAttribute" } parent && IsFromLibrary(parent);

    private static bool Is(AttributeData attribute, string name) =>
        attribute.AttributeClass is { } type && type.Name == name && IsFromLibrary(type);

    private static bool IsFromLibrary(INamedTypeSymbol type) => type.ContainingNamespace.ToDisplayString() == Library;

    private static string Trim(string name, string ending) =>
        name.Length > ending.Length && name.EndsWith(ending, StringComparison.Ordinal)
            ? name.Substring(0, name.Length - ending.Length)
            : name;
}
