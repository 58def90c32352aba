namespace Quorvel.Pinegrove;

/// <summary>The place where a talk is held, behind everybody, and what stands there before them. Another one comes while the old one fades.</summary>
public sealed class DialogueBackground(SceneObject popup, Image front)
{
    private const float FadeTime = 0.2f;

    private string currentPath = "";
    private SceneObject? currentBg;

    public void SetBackground(string? path)
    {
        path ??= "";
        if (path == currentPath)
            return;
        if (currentBg is { } old)
            TakeAway(old);
        currentPath = path;
        currentBg = SceneObjectPool.Instance.Borrow(path, popup);
        currentBg?.Need<CanvasGroup>().Alpha = 1;
        currentBg?.SetAsFirstSibling();
        front.Sprite = DialogueTemplates.FrontOf(path);
    }

    private void TakeAway(SceneObject old)
    {
        if (popup.ActiveInHierarchy)
            Tween.Alpha(old.Need<CanvasGroup>(), 0, FadeTime).OnComplete(() => SceneObjectPool.Instance.PoolObject(old));
        else
            SceneObjectPool.Instance.PoolObject(old);
    }
}
