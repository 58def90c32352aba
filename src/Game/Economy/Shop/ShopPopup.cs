namespace Quorvel.Pinegrove;

/// <summary>Everything that can be had for coins, gems and money, in one list. In a wide window it has two columns.</summary>
public sealed class ShopPopup : Popup, IAnyShopObjectOfferListener, IAnySpecialPackRemovedListener
{
    private const float ColumnSpacing = 44;

    private const float Width = 1057;
    private const float WideWidth = 2036;

    /// <summary>From this width of the screen on, both columns find room.</summary>
    private const float WideFrom = WideWidth + 130;

    /// <summary>So many look lost in two columns: on the first day there is only a card and a line of small things.</summary>
    private const int FewWares = 4;

    private const int DailyBonusRow = 2;
    private const int OfferHeaderRow = 3;
    private const int OfferRow = 4;
    private const int BareRow = 6;

    /// <summary>What the frame takes above and below the list.</summary>
    private const float Surround = 238;

    private readonly OrderedDictionary<Line, SceneObject> rows = [];

    private RectTransform panel = null!;
    private RectTransform shopkeeper = null!;
    private FlowLayout flow = null!;

    public ScrollArea scroll = null!;
    public UIMultiListController list = null!;

    private string? Stage => Contexts.game.hasStage ? Contexts.game.stage.id : null;

    private IEnumerable<SceneObject> Rows => rows.Values.OrderBy(GetPriority);

    public override void Build()
    {
        var frame = Frame("Tansy's Shop", new Vector2(Width, 1948));
        SceneObject.Need<WideWindowScale>().Overhang = 0; // FitWindow leaves room for what stands out.
        panel = frame.Panel.Rect;
        overridePanels = true;
        // One sees what one has, over the darkened game.
        panels =
        [
            new PopupPanels { priority = PanelPriority.Normal, panels = [UIIDs.Panels.TASKS, UIIDs.Panels.CAMP, UIIDs.Panels.SELECTED_OBJECT] },
            new PopupPanels { priority = PanelPriority.Priority, panels = [UIIDs.Panels.CURRENCY] },
        ];

        var tansy = Kit.Icon(frame.Panel.SceneObject, Resources.LoadSprite("actors@tansy_portrait"), 286, "Tansy");
        tansy.SceneObject.SetAsFirstSibling();
        tansy.RaycastTarget = true;
        shopkeeper = tansy.Rect;

        scroll = Lists.Scroll(frame.Content);
        scroll.Rect.Stretch(left: 16, bottom: 40, right: 16, top: -8);
        var content = scroll.Content!.SceneObject;
        flow = content.Add<FlowLayout>(static flow =>
        {
            flow.Spacing = new Vector2(18, 18);
            flow.ColumnSpacing = ColumnSpacing;
            flow.Align = TextAlign.UpperLeft;
            flow.BelongsAbove = static row => row.Get<UIObjectShopItem>() != null;
        });
        list = content.Add<UIMultiListController>(static list => list.templates =
        [
            UIIAPShopItem.BuildPack, UIIAPShopSmallItem.Build, UIShopDailyBonusItem.Build,
            UIShopObjectOfferHeader.Build, UIObjectShopItem.Build, UIIAPShopItem.BuildSlimPack, static _ => { },
        ]);
        ScrollThumb.Beside(frame.Content, scroll);
        var note = Kit.Text(frame.Content, TextLook.Body, "Nothing here costs real money. Come back every day.");
        note.Rect.SizeDelta = new Vector2(900, 44);
        note.Rect.CenterAt(new Vector2(0.5f, 0), new Vector2(0, 12));
    }

    public void OnAnyShopObjectOffer(PlayerEntity entity, OrderedDictionary<string, int> content)
    {
        // A bought piece changes the same offer, and its row sees to that itself.
        if (rows.ContainsKey(new Line(OfferHeaderRow, Data: content)))
            return;
        RefreshContent();
        var delay = 0f;
        foreach (var row in Rows.Where(static row => row.Get<UIObjectShopItem>() != null))
        {
            ShopCard.Turn(row, delay += 0.05f);
            row.Need<UIObjectShopItem>().rest.For(delay + ShopCard.TurnTime + ButtonRest.Price);
        }
        // Nobody wants others before he has read these, and whoever taps on has not.
        list.SceneObject.GetInChildren<UIShopObjectOfferHeader>(includeInactive: true)!.rest
            .For(delay + ShopCard.TurnTime + ButtonRest.Next, waiting: delay + ButtonRest.Price);
    }

    public void OnAnySpecialPackRemoved(PlayerEntity entity) => RefreshContent();

    /// <summary>A basket may have come with a new level, and with a new day the gifts are free again.</summary>
    public override void Renew() => RefreshContent();

    protected override void OnPropertiesSet() => RefreshContent();

    protected override void OnBeforeAppear()
    {
        Subscriptions.ListenAll(Contexts.player, this);
        Subscriptions.Add(() => GameServices.Shop.OnStoreUpdate += RefreshContent, () => GameServices.Shop.OnStoreUpdate -= RefreshContent);
        Subscriptions.Add(() => Screen.Resized += FitWindow, () => Screen.Resized -= FitWindow);
        FitWindow();
        scroll.Progress = 0;
        var delay = 0f;
        foreach (var row in Rows)
            ShopCard.Rise(row, delay += 0.04f);
    }

    protected override void OnAfterDisappear() => Clear();

    private static int GetPriority(SceneObject row) => row.Get<IUIShopItem>()?.Priority ?? 0;

    private void FitWindow()
    {
        var isWide = Screen.Width >= WideFrom && list.Length > FewWares;
        var width = isWide ? WideWidth : Width;
        // The counters stand above, and Tansy below or beside them.
        var (scale, counters) = (WideWindowScale.Of(width), WideWindowScale.OfPanels);
        var top = isWide ? 190 * counters : 130 * counters + 322 * scale;
        var bottom = (isWide ? 54 : 36) * scale;
        panel.AnchoredPosition = new Vector2(0, (bottom - top) / 2 / scale);
        // In a wide window she looks out between the title and the counters.
        shopkeeper.SizeDelta = Vector2.One * (isWide ? 196 : 286);
        shopkeeper.CenterAt(new Vector2(isWide ? 0.705f : 0.5f, 1), new Vector2(0, shopkeeper.SizeDelta.y / 2 + (isWide ? -6 : 36)));
        flow.Columns = isWide ? 2 : 1;
        var margin = isWide ? 18 : 0;
        flow.Padding = new Padding(margin, isWide ? 12 : 30, margin, 0);
        flow.Spacing = new Vector2(18, isWide ? 8 : 18);
        // With few wares it is lower than it could be. The width comes first, because the height of the list depends on it.
        var size = panel.SizeDelta = new Vector2(width, (Screen.Height - top - bottom) / scale);
        panel.SizeDelta = size with { y = MathF.Min(size.y, scroll.Content!.Size.y + Surround) };
    }

    /// <summary>
    /// Only something new moves what is there, and the window grows only for what it cannot hold. Whatever goes leaves its place bare under the
    /// hand that has taken it.
    /// </summary>
    private void RefreshContent()
    {
        var lines = FindLines().ToList();
        if (!lines.TrueForAll(rows.ContainsKey))
        {
            Clear();
            foreach (var line in lines)
                list.AddElement(row => Fill(row, line), line.Template);
            list.Sort(GetPriority);
            if (scroll.Content!.Size.y > scroll.Rect.Size.y)
                FitWindow();
        }
        foreach (var (line, row) in rows.ToArray())
        {
            if (lines.Contains(line))
                row.Get<UIIAPShopItem>()?.ShowPrice();
            else
                TakeAway(line, row);
        }
    }

    private IEnumerable<Line> FindLines()
    {
        if (Contexts.game.IsInCamp && Player.hasDailyBonus)
            yield return new Line(DailyBonusRow);
        if (Contexts.player.hasShopObjectOffer)
        {
            var offer = Contexts.player.shopObjectOffer.content;
            yield return new Line(OfferHeaderRow, Data: offer);
            // An object that the game no longer sells leaves a saved offer silently.
            foreach (var id in offer.Keys)
            {
                if (ConfigManager.TryGetConfigEntity(id, out var record) && record.hasObjectBuyConfig)
                    yield return new Line(OfferRow, record);
            }
        }
        foreach (var ware in IAPExtensions.FindWares(Contexts.player, Stage))
            yield return new Line(ware.shopProductConfig.shopElementSize, ware, ware.FindPack(Contexts.player));
    }

    private void Fill(SceneObject row, Line line)
    {
        rows.Add(line, row);
        row.Get<IUIShopItem>()?.Create(line.Record, line.Data);
    }

    private void TakeAway(Line line, SceneObject row)
    {
        list.AddElement(bare => (bare.Rect.SizeDelta, bare.SiblingIndex) = (row.Rect.SizeDelta, row.SiblingIndex), BareRow);
        rows.Remove(line);
        list.RemoveElement(row);
        row.Get<IUIShopItem>()?.Destroy();
    }

    private void Clear()
    {
        rows.Clear();
        list.ClearList(static row => row.Get<IUIShopItem>()?.Destroy());
    }

    /// <summary>What there is to have, with the template of its row.</summary>
    private readonly record struct Line(int Template, ConfigEntity? Record = null, object? Data = null);
}
