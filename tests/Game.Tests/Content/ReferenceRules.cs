/*
 * Looks up what the loaded records name and reports what cannot be found. Check registers the view
 * templates, makes sure of the ids that the game asks for, and then takes each record through its
 * references, pictures, bubbles, sounds, maps, actors and templates. References between records
 * come from the RefersTo attribute on the fields of the classes in record.Shapes, so RecordFiles
 * has to fill these first. A new field with that attribute is covered without a change here, while
 * pictures, actors and templates are found through lists of field names.
 */
using System.Reflection;
using Hollowmarch.Engine;
using Quorvel.Pinegrove;

namespace Hollowmarch.Game.Tests;

/// <summary>Whatever a record names has to exist: other records, actors, pictures, templates and sounds.</summary>
internal static class ReferenceRules
{
    /// <summary>Records that the game asks for by their id.</summary>
    private static readonly (string Id, string Component)[] Needed =
    [
        ("tree_3", "GridObject"), ("levelup_chest_1", "GridObject"), ("energy_chest_1", "GridObject"), ("camp_3", "StageConfig"),
        ("gold", "CurrencyConfig"), ("gem", "CurrencyConfig"), ("energy", "CurrencyConfig"),
        ("player_level_config", "PlayerLevelConfig"), ("object_storage_config", "ObjectStorageConfig"),
        ("vip_boost", "ShopProductConfig"), ("gold_vault_iap", "ShopProductConfig"),
    ];

    /// <summary>The bubbles that a record may name, and the component that each shows.</summary>
    private static readonly Dictionary<string, string> Bubbles = new()
    {
        [GeneratorContextUI.Path] = "GeneratorConfig",
        [TapStockContextUI.Path] = "TapActionConfig",
        [DefaultSelectedContextUI.Path] = "Info",
    };

    /// <summary>Fields that name what is shown.</summary>
    private static readonly string[] TemplateFields =
    [
        "Prefab.name", "EventConfig.iconPrefab", "EventConfig.popupBackPrefab", "EventConfig.popupFrontPrefab",
        "DuplicateObjectContainerConfig.openVfx", "ActionConfig.actionData.path",
    ];

    public static void Check(Content content)
    {
        // Has to come before the loop: CheckTemplate asks Templates.Has, which is meant to know
        // these templates by then.
        ViewTemplates.Register();
        // The component is part of the search, so a record with the right id but without that
        // component is reported as missing.
        foreach (var (id, component) in Needed.Where(needed => content.Find(needed.Id, needed.Component) is null))
            content.Report("Data/GameData", id, component, "is missing; the game asks for it by this name");

        foreach (var record in content.Records.Values)
        {
            foreach (var (path, type) in record.Shapes)
                CheckReferences(content, record, path, type);
            CheckPictures(content, record);
            // A bubble has to pass two tests: it is one of those known above, and the record has
            // the component that the bubble shows.
            foreach (var path in record.Names("ContextUIConfig.prefabs"))
            {
                if (!Bubbles.TryGetValue(path, out var component))
                    content.Report(record, "ContextUIConfig.prefabs", $"there is no bubble '{path}' for records");
                else if (!record.Has(component))
                    content.Report(record, "ContextUIConfig.prefabs", $"'{path}' needs {component}");
            }
            // Both fields name sounds, so they share one list of clips.
            foreach (var key in record.Names("ActionConfig.actionData.key").Concat(record.Names("ActionConfig.actionData.group")))
            {
                if (!Constants.Audio.Clips.ContainsKey(key))
                    content.Report(record, "ActionConfig.actionData", $"there is no sound '{key}'");
            }
            // A stage without a background scene is fine; only a name that is given needs its map.
            if (record.Text("StageConfig.backgroundScene") is { Length: > 0 } country && !content.Files.Exists($"Data/Stages/{country}.tmx"))
                content.Report(record, "StageConfig.backgroundScene", $"there is no map '{country}' whose country could be shown");
            foreach (var field in new[] { "EventConfig.host", "QuestConfig.writer" })
            {
                if (record.Text(field) is { Length: > 0 } actor && !content.Files.Exists($"Actors/{actor}.json"))
                    content.Report(record, field, $"there is no actor '{actor}'");
            }
            // The record holds the bare name, and the prefix ui@ is added for the lookup.
            if (record.Text("EventConfig.medal") is { Length: > 0 } medal && !content.HasPicture($"ui@{medal}"))
                content.Report(record, "EventConfig.medal", $"there is no picture 'ui@{medal}'");
            foreach (var field in TemplateFields)
                CheckTemplate(content, record, field);
        }
    }

    /// <summary>Every field that says what it refers to.</summary>
    private static void CheckReferences(Content content, Record record, string path, Type type)
    {
        // Fields that are not public are included, because the attribute may stand on them too.
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if (field.GetCustomAttribute<RefersToAttribute>() is not { } reference)
                continue;
            // The attribute holds a class, but the files use its short name, so NameOf translates
            // it. For a field next in MergeConfig the place is MergeConfig.next.
            var (place, component) = ($"{path}.{field.Name}", RecordFiles.NameOf(reference.Component));
            foreach (var id in record.Names(place).Where(id => content.Find(id, component) is null))
                content.Report(record, place, $"there is no '{id}' with {component}");
        }
    }

    private static void CheckTemplate(Content content, Record record, string field)
    {
        var path = record.Text(field);
        // A path of exactly three parts, such as Prefabs/Objects/tree_3, is made from a picture
        // and is looked up as objects@tree_3. All other paths have to be registered templates.
        if (path.Split('/') is ["Prefabs", ("Objects" or "Tiles") and var folder, var picture])
        {
            // The picture is looked for first, because the drawing is read only when it is known
            // to exist. Its size matters for Objects, not for Tiles: a thing of 2 by 1 cells needs
            // a viewBox of 256 by 128.
            if (!content.HasPicture($"{folder.ToLowerInvariant()}@{picture}"))
                content.Report(record, field, $"there is no picture for '{path}'");
            else if (folder == "Objects" && !content.Files.Text($"Art/objects/{picture}.svg").Contains(ViewBox(record), StringComparison.Ordinal))
                content.Report(record, field, $"Art/objects/{picture}.svg should have {ViewBox(record)}, as its thing covers so many cells");
        }
        else if (path != "" && !Templates.Has(path))
        {
            // An empty field names nothing and is passed over; a component that must be there is
            // demanded by other rules.
            content.Report(record, field, $"there is no template '{path}'");
        }
    }

    /// <summary>Every cell that a thing covers is as wide as 128 steps of its picture.</summary>
    private static string ViewBox(Record thing) => $"viewBox=\"0 0 {128 * thing.Number("GridObject.size.x")} {128 * thing.Number("GridObject.size.y")}\"";

    private static void CheckPictures(Content content, Record record)
    {
        // These fields hold the full name of a picture with its prefix, so it is looked up as it
        // stands.
        foreach (var field in new[] { "Info.image", "DailyBonusRewardConfig.imageData.image", "QuestConfig.imageData.image" })
        {
            if (record.Text(field) is { Length: > 0 } sprite && !content.HasPicture(sprite))
                content.Report(record, field, $"there is no picture '{sprite}'");
        }
        // This field holds only the part after objects@, so the prefix is added here and in the
        // report.
        if (record.Text("CurrencyConfig.textSprite") is { Length: > 0 } name && !content.HasPicture($"objects@{name}"))
            content.Report(record, "CurrencyConfig.textSprite", $"there is no picture 'objects@{name}'");
    }
}
