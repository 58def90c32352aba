namespace Quorvel.Pinegrove;

public sealed class ChainInfoPopupProperties : PopupProperties
{
    public string chainId = "";
}

/// <summary>All steps of a chain, those still unknown too.</summary>
public sealed class ChainInfoPopup : Popup<ChainInfoPopupProperties>
{
    private const float Width = 1040;

    public Label title = null!;
    public ListController listController = null!;

    public static void Show(string chainId) =>
        UIManager.Instance!.ShowPopup(UIIDs.Popups.CHAIN_INFO, new ChainInfoPopupProperties { chainId = chainId });

    public static void Build(SceneObject screen)
    {
        var frame = Kit.PopupScreen(screen, "", new Vector2(Width, 1400));
        var list = Kit.List(frame.Content);
        screen.Add<ChainInfoPopup>(popup =>
        {
            popup.darkenBackground = true;
            popup.closeButton = frame.Close;
            popup.title = frame.Title!;
            popup.listController = list.Content!.SceneObject.Add<ListController>(static list => list.elementTemplate = ChainInfoEntry.Build);
        });
    }

    protected override void OnPropertiesSet()
    {
        var chainId = Properties?.chainId ?? "";
        var members = Contexts.sharedInstance.config.GetEntitiesWithObjectChain(chainId).OrderBy(static record => record.objectChain.level).ToArray();
        title.Text = chainId;
        listController.CreateList<ChainInfoEntry>(members.Length, (i, entry) => entry.Set(members[i].id.value));
    }
}
