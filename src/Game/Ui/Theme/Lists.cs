namespace Quorvel.Pinegrove;

/// <summary>Places for more than a screen has room for.</summary>
public static class Lists
{
    /// <summary>A column that scrolls. Put the rows into its content; it grows with them.</summary>
    public static ScrollArea Column(SceneObject parent, float spacing = 16)
    {
        var list = Scroll(parent);
        list.Content!.SceneObject.Add<StackLayout>(stack =>
        {
            stack.Vertical = true;
            stack.Spacing = spacing;
            stack.Align = TextAlign.Upper;
        });
        return list;
    }

    /// <summary>The same for any layout. Put it on the content.</summary>
    public static ScrollArea Scroll(SceneObject parent)
    {
        var window = Kit.Box(parent, "List");
        window.Rect.Stretch();
        window.Add<Image>(image => image.Color = Color.Clear); // takes the fingers between the rows
        window.Add<Mask>();
        var content = Kit.Box(window, "Content");
        content.Rect.AnchorMin = new Vector2(0, 1);
        content.Rect.AnchorMax = Vector2.One;
        content.Rect.Pivot = new Vector2(0.5f, 1);
        content.Add<FitContent>();
        return window.Add<ScrollArea>(area => area.Content = content.Rect);
    }
}
