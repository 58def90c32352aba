using System.Text;

namespace Hollowmarch.Ecs.Generator;

/// <summary>Writes the entity class of a context, with its members for each component.</summary>
internal static class EntityWriter
{
    public static string Write(Context context)
    {
        var interfaces = string.Concat(context.Classes.Where(component => component.IsShared).Select(component => $", {InterfaceOf(component)}"));
        var members = new StringBuilder();
        foreach (var component in context.Components)
        {
            var index = $"{context.Name}ComponentsLookup.{component.Name}";
            if (component.Listener != null)
                AppendListener(members, component, index);
            else if (component.Class!.IsFlag)
                AppendFlag(members, component, index);
            else
                AppendData(members, component, index, component.Class.Fields);
        }

        return $$"""
            /// <summary>An entity of the context {{context.Name}}.</summary>
            public sealed partial class {{context.Name}}Entity : Ecs.Entity{{interfaces}}
            {
                /// <summary>Where the entity lives, with all others of its kind.</summary>
                public new {{context.Name}}Context Context => ({{context.Name}}Context)base.Context;

            {{members}}}
            """;
    }

    /// <summary>Writes an interface for each component of several contexts, so that their entities can be treated alike.</summary>
    public static string WriteSharedInterfaces(IEnumerable<Context> contexts)
    {
        var code = new StringBuilder();
        foreach (var component in contexts.SelectMany(context => context.Classes).Where(component => component.IsShared).Distinct())
        {
            var name = component.Name;
            var members = component.IsFlag
                ? $"    bool is{name} {{ get; set; }}"
                : $$"""
                        {{component.Type}} {{Text.LowerFirst(name)}} { get; }
                        bool has{{name}} { get; }
                        void Add{{name}}({{Parameters(component.Fields)}});
                        void Replace{{name}}({{Parameters(component.Fields)}});
                        void Remove{{name}}();
                    """;
            code.AppendLine($$"""
                /// <summary>An entity that may have {{name}}, of whatever context.</summary>
                public interface {{InterfaceOf(component)}}
                {
                {{members}}
                }

                """);
        }

        return code.ToString();
    }

    public static string Parameters(IEnumerable<Field> fields) =>
        string.Join(", ", fields.Select(field => $"{field.Type} {field.Parameter}"));

    private static string InterfaceOf(ComponentClass component) => $"I{component.Name}Entity";

    private static void AppendFlag(StringBuilder code, Component component, string index)
    {
        var instance = Text.LowerFirst(component.Name) + "Component";
        code.AppendLine($$"""
                private static readonly {{component.Type}} {{instance}} = new();
                /// <inheritdoc cref="{{component.Type}}"/>
                public bool is{{component.Name}} { get => HasComponent({{index}}); set => SetFlag({{index}}, value, {{instance}}); }

            """);
    }

    private static void AppendData(StringBuilder code, Component component, string index, IReadOnlyList<Field> fields)
    {
        var name = component.Name;
        var assignments = string.Concat(fields.Select(field => $" component.{Text.Escape(field.Name)} = {field.Parameter};"));
        code.AppendLine($$"""
                /// <inheritdoc cref="{{component.Type}}"/>
                public {{component.Type}} {{Text.Escape(Text.LowerFirst(name))}} => ({{component.Type}})GetComponent({{index}});
                public bool has{{name}} => HasComponent({{index}});
                public void Add{{name}}({{Parameters(fields)}}) { var component = TakeComponent<{{component.Type}}>({{index}});{{assignments}} AddComponent({{index}}, component); }
                public void Replace{{name}}({{Parameters(fields)}}) { var component = TakeComponent<{{component.Type}}>({{index}});{{assignments}} ReplaceComponent({{index}}, component); }
                public void Remove{{name}}() => RemoveComponent({{index}});

            """);
    }

    private static void AppendListener(StringBuilder code, Component component, string index)
    {
        var name = component.Name;
        AppendData(code, component, index, [new Field("value", $"List<{component.Listener}>", IndexKind.None)]);
        code.AppendLine($$"""
                public void Add{{name}}({{component.Listener}} value) => AddListener<{{component.Type}}, {{component.Listener}}>({{index}}, value);
                public void Remove{{name}}({{component.Listener}} value, bool removeComponentWhenEmpty = true) => RemoveListener<{{component.Type}}, {{component.Listener}}>({{index}}, value, removeComponentWhenEmpty);

            """);
    }
}
