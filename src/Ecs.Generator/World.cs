using Microsoft.CodeAnalysis;

namespace Hollowmarch.Ecs.Generator;

/// <summary>Brings component classes and catalogues together.</summary>
internal sealed record World(EquatableArray<Context> Contexts, EquatableArray<Problem> Problems)
{
    private static readonly DiagnosticDescriptor NotInCatalogue = Error(
        "ECS001", "The component {0} is missing from the catalogue {1}.components");

    private static readonly DiagnosticDescriptor NoClass = Error(
        "ECS002", "The catalogue {1}.components names {0}, but no such component belongs to the context {1}");

    private static readonly DiagnosticDescriptor NamedTwice = Error(
        "ECS003", "The catalogue {1}.components names {0} twice");

    private static readonly DiagnosticDescriptor TwoClasses = Error(
        "ECS005", "The context {1} has two components called {0}");

    private static readonly DiagnosticDescriptor NoCatalogue = Error(
        "ECS004", "The context {1} of the component {0} has no catalogue {1}.components among the additional files");

    public static World Build(IEnumerable<ComponentClass> classes, IEnumerable<Catalogue> catalogues)
    {
        var problems = new List<Problem>();
        var unique = classes
            .GroupBy(component => component.Type)
            .Select(parts => parts.First())
            .OrderBy(component => component.Name, StringComparer.OrdinalIgnoreCase)
            .ToList();
        var ordered = catalogues.OrderBy(catalogue => catalogue.Context, StringComparer.Ordinal).ToList();

        foreach (var component in unique)
        {
            foreach (var context in component.Contexts.Where(name => ordered.All(catalogue => catalogue.Context != name)))
                problems.Add(new Problem(NoCatalogue, component.Place, new([component.Name, context])));
        }

        var contexts = ordered.Select(catalogue => BuildContext(catalogue, unique, problems)).ToArray();
        return new World(new(contexts), new([.. problems]));
    }

    private static Context BuildContext(Catalogue catalogue, List<ComponentClass> classes, List<Problem> problems)
    {
        var members = classes.Where(component => component.Contexts.Contains(catalogue.Context)).ToList();
        var events = members
            .SelectMany(component => component.Events.Select(declared => NameEvent(catalogue.Context, component, declared)))
            .OrderBy(entry => entry.Event.Priority)
            .ToArray();

        var found = new Dictionary<string, (Component Component, Place Place)>();
        foreach (var component in members)
        {
            if (found.ContainsKey(component.Name))
                problems.Add(new Problem(TwoClasses, component.Place, new([component.Name, catalogue.Context])));
            else
                found.Add(component.Name, (new Component(component.Name, component.Type, 0, component, null), component.Place));
        }

        foreach (var entry in events)
        {
            var name = entry.Name + "Listener";
            found[name] = (new Component(name, name + "Component", 0, null, "I" + name), entry.Class.Place);
        }

        var components = new List<Component>();
        var named = new HashSet<string>();
        foreach (var line in catalogue.Lines)
        {
            if (!named.Add(line.Name))
                problems.Add(new Problem(NamedTwice, line.Place, new([line.Name, catalogue.Context])));
            else if (found.TryGetValue(line.Name, out var match))
                components.Add(match.Component with { Index = components.Count });
            else
                problems.Add(new Problem(NoClass, line.Place, new([line.Name, catalogue.Context])));
        }

        // What is missing gets its code all the same, so that its error stands alone.
        foreach (var (component, place) in found.Values.Where(entry => !named.Contains(entry.Component.Name)))
        {
            problems.Add(new Problem(NotInCatalogue, place, new([component.Name, catalogue.Context])));
            components.Add(component with { Index = components.Count });
        }

        return new Context(catalogue.Context, new([.. components]), new(events));
    }

    private static ContextEvent NameEvent(string context, ComponentClass component, Event declared)
    {
        var name = (declared.IsAny ? "Any" : "") + component.Name + (declared.IsRemoved ? "Removed" : "");
        return new ContextEvent(component.IsShared ? context + name : name, "On" + name, component, declared);
    }

    private static DiagnosticDescriptor Error(string id, string message) =>
        new(id, "Component catalogue", message, "Ecs", DiagnosticSeverity.Error, isEnabledByDefault: true);
}
