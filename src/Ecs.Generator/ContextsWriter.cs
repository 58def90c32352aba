using System.Text;

namespace Hollowmarch.Ecs.Generator;

/// <summary>Writes the holder of all contexts, with the entity indices and their look-ups.</summary>
internal static class ContextsWriter
{
    public static string Write(IReadOnlyList<Context> contexts)
    {
        var fields = string.Concat(contexts.Select(context => $"    public {context.Name}Context {context.Field} {{ get; }} = new();\n"));
        var all = string.Join(", ", contexts.Select(context => context.Field));
        var names = new StringBuilder();
        var registrations = new StringBuilder();
        var lookups = new StringBuilder();

        var indices =
            from context in contexts
            from component in context.Classes
            from field in component.Fields
            where field.Index != IndexKind.None
            orderby component.Name
            select (context, component, field);
        foreach (var (context, component, field) in indices)
        {
            var name = component.Name;
            var constant = $"    public const string {name} = \"{name}\";\n";
            if (!names.ToString().Contains(constant))
                names.Append(constant);

            var isPrimary = field.Index == IndexKind.Primary;
            var entity = context.Name + "Entity";
            var index = $"Ecs.{(isPrimary ? "Primary" : "")}EntityIndex<{entity}, {field.Type}>";
            registrations.AppendLine(
                $"        {context.Field}.AddEntityIndex(new {index}({name}, {context.Name}ComponentsLookup.{name}, component => (({component.Type})component).{field.Name}));");
            lookups.AppendLine(isPrimary
                ? $"    public static {entity}? GetEntityWith{name}(this {context.Name}Context context, {field.Type} {field.Name}) => (({index})context.GetEntityIndex(Contexts.{name})).GetEntity({field.Name});"
                : $"    public static {entity}[] GetEntitiesWith{name}(this {context.Name}Context context, {field.Type} {field.Name}) => (({index})context.GetEntityIndex(Contexts.{name})).GetEntities({field.Name});");
        }

        return $$"""
            /// <summary>All contexts of the game.</summary>
            public sealed partial class Contexts
            {
            {{names}}
                public Contexts() => InitializeEntityIndices();

                /// <summary>The contexts of the running game, made on first use. Setting null starts afresh.</summary>
                [AllowNull]
                public static Contexts sharedInstance { get => field ??= new(); set; }

            {{fields}}
                public Ecs.IContext[] allContexts => [{{all}}];

                public void Reset()
                {
                    foreach (var context in allContexts)
                        context.Reset();
                }

                private void InitializeEntityIndices()
                {
            {{registrations}}        InitializeCustomEntityIndices();
                }

                /// <summary>Adds the indices that no attribute can describe.</summary>
                partial void InitializeCustomEntityIndices();
            }

            /// <summary>Finds entities by the key of an index.</summary>
            public static partial class ContextsExtensions
            {
            {{lookups}}}
            """;
    }
}
