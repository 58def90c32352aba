namespace Quorvel.Pinegrove;

public sealed class ChainInfoPopupProperties : PopupProperties
{
    public required string chainId;
}

/// <summary>All steps of a chain, those still unknown too, and below the title what gives them.</summary>
public sealed class ChainInfoPopup : Popup<ChainInfoPopupProperties>
{
    private const float Width = 1040;
    private const float SourceHeight = 104;

    private RectTransform list = null!;
    private SceneObject source = null!;
    private Image sourceFrame = null!;
    private ObjectPreview sourcePicture = null!;
    private Label sourceText = null!;

    /// <summary>What gives these things, when it stands here.</summary>
    private GameEntity? maker;

    public Label title = null!;
    public ListController listController = null!;

    public static void Show(string chainId) =>
        UIManager.Instance!.ShowPopup(UIIDs.Popups.CHAIN_INFO, new ChainInfoPopupProperties { chainId = chainId });

    public override void Build()
    {
        var frame = Frame("", new Vector2(Width, 1400 + SourceHeight));
        title = frame.Title!;
        source = Kit.Box(frame.Content, "Source");
        source.Rect.CenterAt(new Vector2(0.5f, 1), new Vector2(0, 12 - SourceHeight / 2));
        source.Rect.SizeDelta = new Vector2(900, SourceHeight);
        sourceFrame = Kit.Icon(source, "button-round", SourceHeight + 12);
        sourceFrame.Rect.CenterAt(new Vector2(0, 0.5f), new Vector2(96, 0));
        Kit.Pressable(sourceFrame.SceneObject).Clicked += ShowMaker;
        sourcePicture = Kit.Preview(sourceFrame.SceneObject, SourceHeight * 0.75f);
        sourceText = Kit.Text(source, TextLook.Name, align: TextAlign.Left);
        sourceText.Rect.Stretch(left: 186, right: 28);
        var rows = Lists.Column(frame.Content);
        list = rows.Rect;
        listController = rows.Content!.SceneObject.Add<ListController>(static list => list.elementTemplate = ChainInfoEntry.Build);
    }

    protected override void OnPropertiesSet()
    {
        var chainId = Properties!.chainId;
        var members = Contexts.config.GetEntitiesWithObjectChain(chainId).OrderBy(static record => record.objectChain.level).ToArray();
        title.Text = chainId;
        ShowSource(FindSource(chainId));
        listController.CreateList<ChainInfoEntry>(members.Length, (i, entry) => entry.Set(members[i].id.value));
    }

    private void ShowSource(ConfigEntity? record)
    {
        source.SetActive(record != null);
        list.Stretch(top: record == null ? 0 : SourceHeight);
        if (record == null)
            return;
        maker = FindMaker(record);
        sourceFrame.Enabled = sourceFrame.RaycastTarget = maker != null;
        sourcePicture.SetObjectId(record.id.value);
        sourceText.Text = $"Tap the {record.info.name} for these.";
    }

    private void ShowMaker()
    {
        UIManager.Instance!.HideAllPopups();
        if (maker is not { IsEnabled: true, hasGridElement: true, hasView: true })
            return;
        maker.Context.cameraEntity!.GlideToShow(maker.gridElement.AreaInWorld());
        maker.view.controller.sceneObject.GetInChildren<HoldAnimation>()?.SpringUp();
    }

    private GameEntity? FindMaker(ConfigEntity record) =>
        Array.Find(Contexts.game.GetEntitiesWithId(record.id.value), static maker => maker is { isInteractable: true, hasGridElement: true });

    /// <summary>
    /// Of all that gives things of the chain when it is tapped the best that stands here; without any the best that the player knows. What
    /// only a merged maker gives now and then comes in other ways.
    /// </summary>
    private ConfigEntity? FindSource(string chainId)
    {
        var known = Player.discoveryBook.discoveredObjects;
        var sources = (ObjectTagLookup.GetEntitiesWithTag("OGenerator") ?? []).Where(Gives).OrderBy(static record => record.objectChain.level).ToArray();
        if (sources is not [{ objectChain.level: 1 }, ..])
            return null;
        return Array.FindLast(sources, record => FindMaker(record) != null) ?? Array.FindLast(sources, record => known.Contains(record.id.value)) ?? sources.FirstOrDefault();

        bool Gives(ConfigEntity record) => record is { hasTapActionConfig: true, hasObjectChain: true }
            && ActionExtensions.GetActionContent(record.tapActionConfig.tapAction).Keys
                .Any(id => ConfigManager.GetConfigEntity(id) is { hasObjectChain: true } thing && thing.objectChain.id == chainId);
    }
}
