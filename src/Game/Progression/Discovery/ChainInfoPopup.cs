namespace Quorvel.Pinegrove;

public sealed class ChainInfoPopupProperties : PopupProperties
{
    public required string chainId;
}

/// <summary>All steps of a chain, those still unknown too.</summary>
public sealed class ChainInfoPopup : Popup<ChainInfoPopupProperties>
{
    private const float Width = 1040;

    public Label title = null!;
    public ListController listController = null!;

    public static void Show(string chainId) =>
        UIManager.Instance!.ShowPopup(UIIDs.Popups.CHAIN_INFO, new ChainInfoPopupProperties { chainId = chainId });

    public override void Build()
    {
        var frame = Frame("", new Vector2(Width, 1400));
        title = frame.Title!;
        listController = Kit.List(frame.Content).Content!.SceneObject.Add<ListController>(static list => list.elementTemplate = ChainInfoEntry.Build);
    }

    protected override void OnPropertiesSet()
    {
        var chainId = Properties!.chainId;
        var members = Contexts.sharedInstance.config.GetEntitiesWithObjectChain(chainId).OrderBy(static record => record.objectChain.level).ToArray();
        title.Text = chainId;
        listController.CreateList<ChainInfoEntry>(members.Length, (i, entry) => entry.Set(members[i].id.value));
    }
}
