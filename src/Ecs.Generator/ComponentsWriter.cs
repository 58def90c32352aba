using System.Text;

namespace Hollowmarch.Ecs.Generator;

/// <summary>Writes the index table of a context and its matchers.</summary>
internal static class ComponentsWriter
{
    public static string Write(Context context)
    {
        var lookup = context.Name + "ComponentsLookup";
        var matcher = $"Ecs.Matcher<{context.Name}Entity>";
        var constants = new StringBuilder();
        var names = new StringBuilder();
        var types = new StringBuilder();
        var copies = new StringBuilder();
        var matchers = new StringBuilder();

        foreach (var component in context.Components)
        {
            constants.AppendLine($"    public const int {component.Name} = {component.Index};");
            names.AppendLine($"        \"{component.Name}\",");
            types.AppendLine($"        typeof({component.Type}),");
            matchers.AppendLine(
                $"    public static {matcher} {component.Name} => field ??= Ecs.Matcher.Of<{context.Name}Entity>({lookup}.{component.Name}, {lookup}.componentNames);");

            if (component.Class is { IsFlag: false } data)
                AppendCopy(copies, data);
        }

        return $$"""
            /// <summary>The components of the context {{context.Name}} by their index.</summary>
            public static class {{lookup}}
            {
            {{constants}}
                public const int TotalComponents = {{context.Components.Count}};

                public static readonly string[] componentNames =
                [
            {{names}}    ];

                public static readonly global::System.Type[] componentTypes =
                [
            {{types}}    ];

                /// <summary>Copies all public fields from one instance of a component to another.</summary>
                public static void CopyPublicMembers(int index, Ecs.IComponent source, Ecs.IComponent target)
                {
                    switch (index)
                    {
            {{copies}}        }
                }
            }

            /// <summary>A ready matcher for each component of the context {{context.Name}}, and the start of combined ones.</summary>
            public static class {{context.Name}}Matcher
            {
            {{matchers}}
                public static {{matcher}} AllOf(params int[] indices) => Ecs.Matcher.AllOf<{{context.Name}}Entity>(indices);

                public static {{matcher}} AllOf(params {{matcher}}[] matchers) => Ecs.Matcher.AllOf(matchers);

                public static {{matcher}} AnyOf(params int[] indices) => Ecs.Matcher.AnyOf<{{context.Name}}Entity>(indices);

                public static {{matcher}} AnyOf(params {{matcher}}[] matchers) => Ecs.Matcher.AnyOf(matchers);
            }
            """;
    }

    private static void AppendCopy(StringBuilder code, ComponentClass component)
    {
        code.AppendLine($"            case {component.Name}:");
        code.AppendLine("            {");
        code.AppendLine($"                var (from, to) = (({component.Type})source, ({component.Type})target);");
        foreach (var field in component.Fields)
            code.AppendLine($"                to.{Text.Escape(field.Name)} = from.{Text.Escape(field.Name)};");
        code.AppendLine("                break;");
        code.AppendLine("            }");
    }
}
