using System.Text;

namespace Hollowmarch.Ecs.Generator;

/// <summary>Writes the context class, which gives direct access to unique components.</summary>
internal static class ContextWriter
{
    public static string Write(Context context)
    {
        var members = new StringBuilder();
        foreach (var component in context.Classes.Where(component => component.IsUnique))
        {
            if (component.IsFlag)
                AppendFlag(members, context, component);
            else
                AppendData(members, context, component);
        }

        return $$"""
            /// <summary>The world of the {{context.Name}} entities. Removing a unique component here destroys its whole entity.</summary>
            public sealed partial class {{context.Name}}Context() : Ecs.Context<{{context.Name}}Entity>("{{context.Name}}", {{context.Name}}ComponentsLookup.componentNames, {{context.Name}}ComponentsLookup.componentTypes)
            {
            {{members}}}
            """;
    }

    private static void AppendFlag(StringBuilder code, Context context, ComponentClass component)
    {
        var name = component.Name;
        var carrier = Text.LowerFirst(name) + "Entity";
        code.AppendLine($$"""
                public {{context.Name}}Entity? {{carrier}} => GetUniqueEntity({{context.Name}}ComponentsLookup.{{name}});
                public bool is{{name}}
                {
                    [MemberNotNullWhen(true, nameof({{carrier}}))]
                    get => {{carrier}} != null;
                    set
                    {
                        if (value == is{{name}})
                            return;

                        if (value)
                            CreateEntity().is{{name}} = true;
                        else
                            {{carrier}}!.Destroy();
                    }
                }

            """);
    }

    private static void AppendData(StringBuilder code, Context context, ComponentClass component)
    {
        var name = component.Name;
        var member = Text.LowerFirst(name);
        var carrier = member + "Entity";
        var index = $"{context.Name}ComponentsLookup.{name}";
        var parameters = EntityWriter.Parameters(component.Fields);
        var arguments = string.Join(", ", component.Fields.Select(field => field.Parameter));
        code.AppendLine($$"""
                public {{context.Name}}Entity? {{carrier}} => GetUniqueEntity({{index}});
                public {{component.Type}} {{Text.Escape(member)}} => GetExistingUniqueEntity({{index}}).{{Text.Escape(member)}};
                [MemberNotNullWhen(true, nameof({{carrier}}))]
                public bool has{{name}} => {{carrier}} != null;
                public {{context.Name}}Entity Set{{name}}({{parameters}})
                {
                    var entity = CreateUniqueEntity({{index}}, nameof({{carrier}}));
                    entity.Add{{name}}({{arguments}});
                    return entity;
                }
                public void Replace{{name}}({{parameters}}) => ({{carrier}} ?? CreateEntity()).Replace{{name}}({{arguments}});
                public void Remove{{name}}() => GetExistingUniqueEntity({{index}}).Destroy();

            """);
    }
}
