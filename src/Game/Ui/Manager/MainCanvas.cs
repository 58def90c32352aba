namespace Quorvel.Pinegrove;

/// <summary>The canvas of all screens and its layers, from back to front.</summary>
public static class MainCanvas
{
    public static void Build(SplashScreen splash, SceneObject tutorialCanvas)
    {
        var main = SceneObject.InCanvas("MainCanvas", active: false);
        main.Tag = "MainCanvas";
        main.Add<Canvas>();
        main.Add<PixelDragThresholdFix>();
        var perspective = SceneObject.InCanvas("PerspectiveCanvas");
        perspective.Add<Canvas>().Order = -1;
        var bubbles = Layer(main, "ContextUI");
        // Words that rise from the board, and ribbons over it, cover these two.
        bubbles.Add<Canvas>().Order = -2;
        var landings = Layer(main, "Landings");
        landings.Add<Canvas>().Order = -2;
        landings.Add<UnseenLandings>();
        var panels = Layer(main, "Panels");
        Layer(main, "WayHome").Add<WayHome>();
        var popups = Layer(main, "Popups");
        // Above the popups, for what must be seen in front of a shop.
        var priorityPanels = Layer(main, "PriorityPanels");
        var icons = Layer(main, "FlyingIcons");
        // A reward's chest hides even them.
        var priorityPopups = Layer(main, "PriorityPopups");
        panels.Add<SafeArea>();
        priorityPanels.Add<SafeArea>();
        panels.Add<WideWindowScale>();
        priorityPanels.Add<WideWindowScale>();
        Screens.Build(panels, popups);
        FlyingIcons.Build(icons, main);
        Templates.Register("Tooltips/GenericTooltip", BuildTooltip, inCanvas: true);
        Layer(main, "Tooltips").Add<UITooltipManager>(manager => manager.mainCanvas = main.Rect);

        var panelLayer = new PanelLayer(new()
        {
            [PanelPriority.Normal] = panels,
            [PanelPriority.Priority] = priorityPanels,
        });
        var background = DarkBackground.Build(popups);
        var popupLayer = new PopupLayer(
            new()
            {
                [PopupPriority.Normal] = popups,
                [PopupPriority.Priority] = priorityPopups,
            },
            panelLayer, background);
        var keptSpot = Kit.Box(main, "KeptSpot").Add<KeptSpot>();
        main.Add<UIManager>(manager =>
        {
            manager.keptSpot = keptSpot;
            manager.panelLayer = panelLayer;
            manager.popupLayer = popupLayer;
            manager.tutorialCanvas = tutorialCanvas;
            manager.perspectiveCanvas = perspective;
            manager.contextUiParent = bubbles.Rect;
            manager.splashScreen = splash;
        });
        main.SetActive(true);
    }

    private static void BuildTooltip(SceneObject tooltip)
    {
        Frame.Speech.ApplyTo(tooltip.Add<Image>(static frame => frame.RaycastTarget = false));
        tooltip.Add<StackLayout>(static stack => (stack.Vertical, stack.Padding) = (true, new Padding(40, 44, 40, 36)));
        tooltip.Add<FitContent>(static fit => fit.Horizontal = true);
        var text = Kit.Text(tooltip, TextLook.Body);
        text.AutoSize = false;
        var element = text.SceneObject.Add<LayoutElement>();
        tooltip.Add<UITooltip>(box => (box.layoutElement, box.text) = (element, text));
    }

    private static SceneObject Layer(SceneObject canvas, string name)
    {
        var layer = SceneObject.InCanvas(name, canvas);
        layer.Rect.Stretch();
        return layer;
    }
}
