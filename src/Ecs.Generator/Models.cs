using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;

namespace Hollowmarch.Ecs.Generator;

/// <summary>A component class as its author declared it.</summary>
internal sealed record ComponentClass(
    string Name,
    string Type,
    EquatableArray<string> Contexts,
    EquatableArray<Field> Fields,
    EquatableArray<Event> Events,
    bool IsUnique,
    Cleanup Cleanup,
    Place Place)
{
    public bool IsFlag => Fields.Count == 0;

    public bool IsShared => Contexts.Count > 1;
}

internal sealed record Field(string Name, string Type, IndexKind Index)
{
    /// <summary>The name of the parameter that sets the field.</summary>
    public string Parameter => "new" + Text.RaiseFirst(Name);
}

internal sealed record Event(bool IsAny, bool IsRemoved, int Priority);

internal enum IndexKind
{
    None,
    Plain,
    Primary,
}

internal enum Cleanup
{
    None,
    RemoveComponent,
    DestroyEntity,
}

/// <summary>A component in one context: a declared class or the listener list of an event.</summary>
internal sealed record Component(string Name, string Type, int Index, ComponentClass? Class, string? Listener);

/// <summary>An event in one context. <see cref="Name"/> has the context in front when the component is shared.</summary>
internal sealed record ContextEvent(string Name, string Method, ComponentClass Class, Event Event);

/// <summary>Everything that the code of one context is written from.</summary>
internal sealed record Context(string Name, EquatableArray<Component> Components, EquatableArray<ContextEvent> Events)
{
    public string Field => Text.LowerFirst(Name);

    public IEnumerable<ComponentClass> Classes => Components.Where(component => component.Class != null).Select(component => component.Class!);
}

/// <summary>The component names of a context in index order, from its catalogue file.</summary>
internal sealed record Catalogue(string Context, EquatableArray<CatalogueLine> Lines);

internal sealed record CatalogueLine(string Name, Place Place);

/// <summary>A place in a source file, for error messages.</summary>
internal sealed record Place(string Path, TextSpan Span, LinePositionSpan Lines)
{
    public Location ToLocation() => Location.Create(Path, Span, Lines);
}

internal sealed record Problem(DiagnosticDescriptor Descriptor, Place? Place, EquatableArray<string> Arguments)
{
    public Diagnostic ToDiagnostic() => Diagnostic.Create(Descriptor, Place?.ToLocation(), [.. Arguments]);
}

internal static class Text
{
    public static string RaiseFirst(string name) => char.ToUpperInvariant(name[0]) + name.Substring(1);

    public static string LowerFirst(string name) => char.ToLowerInvariant(name[0]) + name.Substring(1);

    /// <summary>Makes a name usable that is also a word of the language.</summary>
    public static string Escape(string name) => SyntaxFacts.GetKeywordKind(name) == SyntaxKind.None ? name : "@" + name;
}
