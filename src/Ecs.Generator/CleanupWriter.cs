using System.Text;

namespace Hollowmarch.Ecs.Generator;

/// <summary>Writes the systems that end the components of one frame.</summary>
internal static class CleanupWriter
{
    public static string Write(Context context)
    {
        var code = new StringBuilder();
        var systems = new StringBuilder();
        foreach (var component in context.Classes.Where(component => component.Cleanup != Cleanup.None))
        {
            var isRemoval = component.Cleanup == Cleanup.RemoveComponent;
            var system = $"{(isRemoval ? "Remove" : "Destroy")}{component.Name}{context.Name}System";
            var action = !isRemoval ? "Destroy()" : component.IsFlag ? $"is{component.Name} = false" : $"Remove{component.Name}()";
            systems.AppendLine($"        Add(new {system}(contexts));");
            code.AppendLine($$"""

                public sealed class {{system}}(Contexts contexts) : Ecs.ICleanupSystem
                {
                    private readonly Ecs.IGroup<{{context.Name}}Entity> group = contexts.{{context.Field}}.GetGroup({{context.Name}}Matcher.{{component.Name}});

                    public void Cleanup()
                    {
                        foreach (var entity in group.GetEntities())
                            entity.{{action}};
                    }
                }
                """);
        }

        return systems.Length == 0 ? "" : $$"""
            /// <summary>Ends what lives for one frame only in the context {{context.Name}}.</summary>
            public sealed class {{context.Name}}CleanupSystems : Ecs.Feature
            {
                public {{context.Name}}CleanupSystems(Contexts contexts)
                {
            {{systems}}    }
            }
            {{code}}
            """;
    }
}
