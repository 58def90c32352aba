namespace Quorvel.Pinegrove;

public sealed class ChainInfoPopupProperties : PopupProperties
{
    public required string chainId;
}

/// <summary>All steps of a chain, those still unknown too.</summary>
public sealed class ChainInfoPopup : Popup<ChainInfoPopupProperties>
{
    private const float Width = 1040;
    private const float Spacing = 16;
    private const float MostHeight = 1460;
    private const float MakersHeight = 70;

    /// <summary>The panel without its list.</summary>
    private const float FrameHeight = 206;

    private RectTransform panel = null!;

    /// <summary>Tells where the first steps come from.</summary>
    private Label makers = null!;

    public Label title = null!;
    public ListController listController = null!;

    public static void Show(string chainId) =>
        UIManager.Instance!.ShowPopup(UIIDs.Popups.CHAIN_INFO, new ChainInfoPopupProperties { chainId = chainId });

    public override void Build()
    {
        var frame = Frame("", new Vector2(Width, MostHeight));
        panel = frame.Panel.Rect;
        title = frame.Title!;
        makers = Kit.Text(frame.Content, TextLook.SmallName, name: "Makers");
        makers.Rect.AnchorMin = new Vector2(0, 1);
        makers.Rect.PlaceAt(new Vector2(0.5f, 1), new Vector2(860, MakersHeight), Vector2.Zero);
        var area = Kit.List(frame.Content, Spacing);
        area.Rect.Stretch(top: MakersHeight);
        listController = area.Content!.SceneObject.Add<ListController>(static list => list.elementTemplate = ChainInfoEntry.Build);
    }

    protected override void OnPropertiesSet()
    {
        var chainId = Properties!.chainId;
        var members = Contexts.sharedInstance.config.GetEntitiesWithObjectChain(chainId).OrderBy(static record => record.objectChain.level).ToArray();
        title.Text = chainId;
        listController.CreateList<ChainInfoEntry>(members.Length, (i, entry) => entry.Set(members[i].id.value));
        var names = FindMakers(members).Select(static maker => $"{Constants.UI.SpriteTags.GetRichText(maker.id.value)} {maker.info.name}").ToArray();
        makers.Text = names.Length > 0 ? $"From {string.Join(", ", names)}" : "They come as gifts";
        panel.SizeDelta = new Vector2(Width, MathF.Min(FrameHeight + MakersHeight + members.Length * (ChainInfoEntry.Height + Spacing), MostHeight));
    }

    /// <summary>
    /// The tools, fires and houses in the camp that give one of these things, and the first steps of those that the camp does not have:
    /// what a tool gives only when it has grown is no advice for whoever has none. Chests hold a little of everything.
    /// </summary>
    private static IEnumerable<ConfigEntity> FindMakers(ConfigEntity[] members)
    {
        var ids = members.Select(static member => member.id.value).ToHashSet();
        return ConfigManager.GetConfigEntities(ConfigMatcher.AllOf(ConfigMatcher.ObjectChain, ConfigMatcher.Info).NoneOf(ConfigMatcher.TimedChestConfig))
            .Where(maker => !ids.Contains(maker.id.value) && Gives(maker).Any(ids.Contains))
            .OrderBy(static maker => maker.objectChain.level).GroupBy(static maker => maker.objectChain.id)
            .OrderByDescending(static kind => kind.Any(StandsInCamp))
            .SelectMany(static kind => kind.Any(StandsInCamp) ? kind.Where(StandsInCamp) : kind.Where(static maker => maker.objectChain.level == 1));
    }

    private static bool StandsInCamp(ConfigEntity maker) =>
        Contexts.sharedInstance.game.GetEntitiesWithId(maker.id.value).Any(static entity => entity.isInteractable);

    private static IEnumerable<string> Gives(ConfigEntity maker) =>
        new[] { maker.hasTapActionConfig ? maker.tapActionConfig.tapAction : null, maker.hasGeneratorConfig ? maker.generatorConfig.action : null }
            .Where(static action => !string.IsNullOrEmpty(action)).SelectMany(static action => ActionExtensions.GetActionContent(action!).Keys);
}
