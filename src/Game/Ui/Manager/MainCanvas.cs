namespace Quorvel.Pinegrove;

/// The canvas of all screens and its layers, from back to front.
public static class MainCanvas
{
    public static void Build(SplashScreen splash, SceneObject tutorialCanvas)
    {
        var main = SceneObject.InCanvas("MainCanvas", active: false);
        main.Tag = "MainCanvas";
        main.Add<Canvas>();
        var bubbles = Layer(main, "ContextUI");
        var panels = Layer(main, "Panels");
        var popups = Layer(main, "Popups");
        // Above the popups, for what must be seen in front of a shop.
        var priorityPanels = Layer(main, "PriorityPanels");
        var priorityPopups = Layer(main, "PriorityPopups");
        Screens.Build(panels, popups);

        var panelLayer = new PanelLayer(new()
        {
            [PanelPriority.Normal] = panels,
            [PanelPriority.Priority] = priorityPanels,
        });
        var popupLayer = new PopupLayer(
            new()
            {
                [PopupPriority.Normal] = popups,
                [PopupPriority.Priority] = priorityPopups,
            },
            panelLayer, DarkBackground.Build(popups));
        main.Add<UIManager>(manager =>
        {
            manager.panelLayer = panelLayer;
            manager.popupLayer = popupLayer;
            manager.tutorialCanvas = tutorialCanvas;
            manager.contextUiParent = bubbles.Rect;
            manager.SplashScreen = splash;
        });
        main.SetActive(true);
    }

    private static SceneObject Layer(SceneObject canvas, string name)
    {
        var layer = SceneObject.InCanvas(name, canvas);
        layer.Rect.Stretch();
        return layer;
    }
}
