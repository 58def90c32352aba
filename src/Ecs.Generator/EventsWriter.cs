using System.Text;

namespace Hollowmarch.Ecs.Generator;

/// <summary>Writes the listener components and interfaces, the event systems and their ordered list.</summary>
internal static class EventsWriter
{
    public static string Write(Context context)
    {
        if (context.Events.Count == 0)
            return "";

        var code = new StringBuilder();
        var systems = new StringBuilder();
        foreach (var entry in context.Events)
        {
            systems.AppendLine($"        Add(new {entry.Name}EventSystem(contexts));");
            AppendEvent(code, context, entry);
        }

        return $$"""
            /// <summary>Tells the listeners of the context {{context.Name}} what has changed since the last frame.</summary>
            public sealed class {{context.Name}}EventSystems : Ecs.Feature
            {
                public {{context.Name}}EventSystems(Contexts contexts)
                {
            {{systems}}    }
            }

            {{code}}
            """;
    }

    private static void AppendEvent(StringBuilder code, Context context, ContextEvent entry)
    {
        var (name, component, declared) = (entry.Name, entry.Class, entry.Event);
        var entity = context.Name + "Entity";
        var listener = $"I{name}Listener";
        var matcher = context.Name + "Matcher";
        var passed = declared.IsRemoved ? [] : component.Fields.ToArray();
        var parameters = string.Concat(passed.Select(field => $", {field.Type} {Text.Escape(field.Name)}"));
        var arguments = string.Concat(passed.Select(field => $", {field.Parameter}"));
        var values = new StringBuilder();
        if (passed.Length > 0)
        {
            values.AppendLine($"        var component = entity.{Text.Escape(Text.LowerFirst(component.Name))};");
            foreach (var field in passed)
                values.AppendLine($"        var {field.Parameter} = component.{Text.Escape(field.Name)};");
        }

        code.AppendLine($$"""
            public interface {{listener}}
            {
                void {{entry.Method}}({{entity}} entity{{parameters}});
            }

            public sealed class {{name}}ListenerComponent : Ecs.ListenerComponent<{{listener}}>;

            public sealed class {{name}}EventSystem(Contexts contexts) : Ecs.EventSystem<{{entity}}, {{listener}}>(
                contexts.{{context.Field}}, {{matcher}}.{{component.Name}}, {{matcher}}.{{name}}Listener, Ecs.EventTarget.{{(declared.IsAny ? "Any" : "Self")}}, Ecs.EventType.{{(declared.IsRemoved ? "Removed" : "Added")}})
            {
                protected override void Notify({{entity}} entity, List<{{listener}}> listeners)
                {
            {{values}}        foreach (var listener in listeners)
                        listener.{{entry.Method}}(entity{{arguments}});
                }
            }

            """);
    }
}
