using Hollowmarch.Ecs;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>
/// Compares the world as it is built with the tables beside this file. The order of components shows in saves, that of
/// events in play.
/// </summary>
public sealed class WorldTests
{
    private readonly Contexts contexts = new();

    [Fact]
    public void Every_context_has_its_components()
    {
        Assert.Equal(["Action", "Config", "Game", "Input", "Player", "Quest"], contexts.allContexts.Select(context => context.Name));
        foreach (var context in contexts.allContexts)
            Assert.Equal(Table($"{context.Name}.components"), Enumerable.Range(0, context.ComponentNames.Count).Select(index => Describe(context, index)));
    }

    [Fact]
    public void Every_event_system_stands_in_its_place()
    {
        Feature[] lists =
        [
            new GameEventSystems(contexts), new PlayerEventSystems(contexts),
            new QuestEventSystems(contexts), new ConfigEventSystems(contexts),
        ];
        foreach (var list in lists)
            Assert.Equal(Table(list.GetType().Name.Replace("EventSystems", ".events")), list.Systems.Select(DescribeEvent));
    }

    [Fact]
    public void Clean_up_removes_one_component_and_destroys_one_kind_of_entity()
    {
        Assert.IsType<RemoveObjectDraggedToStorageGameSystem>(Assert.Single(new GameCleanupSystems(contexts).Systems));
        Assert.IsType<DestroyCompleteConversationQuestSystem>(Assert.Single(new QuestCleanupSystems(contexts).Systems));
    }

    /// <summary>The errors name the class as it is known to the outside.</summary>
    [Fact]
    public void A_unique_component_is_set_once()
    {
        Dictionary<string, Action> setters = new()
        {
            ["Game already has an entity with Quorvel.Pinegrove.StageComponent!"] = () => contexts.game.SetStage("camp_3", false),
            ["Game already has an entity with Quorvel.Pinegrove.Features.SelectedCampObjectComponent!"] = () => contexts.game.SetSelectedCampObject(true),
            ["Player already has an entity with CurrencyComponent!"] = () => contexts.player.SetCurrency([], []),
            ["Player already has an entity with AutoSaveComponent!"] = () => contexts.player.SetAutoSave(60),
            ["Player already has an entity with Quorvel.Pinegrove.ShopObjectOfferComponent!"] = () => contexts.player.SetShopObjectOffer([]),
            ["Input already has an entity with InputTapDisabledComponent!"] = () => contexts.input.SetInputTapDisabled(1),
            ["Config already has an entity with ConfigComponent!"] = () => contexts.config.SetConfig([]),
        };
        foreach (var (message, set) in setters)
        {
            set();
            Assert.Contains("!\n" + message, Assert.Throws<EcsException>(set).Message);
        }
    }

    private static string[] Table(string name) =>
        File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "World", name + ".txt"));

    /// <summary>Index, name, class, whether it is unique, what its adder takes, and whether a save may hold it.</summary>
    private static string Describe(IContext context, int index)
    {
        var (name, type) = (context.ComponentNames[index], context.ComponentTypes[index]);
        var entityClass = context.GetType().BaseType!.GetGenericArguments()[0];
        var adder = entityClass.GetMethods().FirstOrDefault(method => method.Name == "Add" + name && method.GetParameters()[0].Name!.StartsWith("new", StringComparison.Ordinal));
        var unique = context.GetType().GetProperty(LowerFirst(name) + "Entity") == null ? "" : " unique";
        var fields = adder == null
            ? entityClass.GetProperty("is" + name)!.CanWrite ? "flag" : ""
            : $"({string.Join(", ", adder.GetParameters().Select(parameter => LowerFirst(parameter.Name![3..])))})";
        return $"{index} {name} {type.Name}{unique} {fields}{(SavedComponents.Contains(type) ? " saved" : "")}";
    }

    private static string DescribeEvent(ISystem system)
    {
        var name = system.GetType().Name[..^"EventSystem".Length];
        var listener = system.GetType().BaseType!.GetGenericArguments()[1];
        Assert.Equal($"I{name}Listener", listener.Name);
        var method = Assert.Single(listener.GetMethods());
        return $"{name} {method.Name}({string.Join(", ", method.GetParameters().Skip(1).Select(parameter => parameter.Name))})";
    }

    private static string LowerFirst(string name) => char.ToLowerInvariant(name[0]) + name[1..];
}
