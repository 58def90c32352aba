using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Keeps the bubbles over their objects while these are seen. Nothing is done in frames in which nothing moves.</summary>
public sealed class ContextUISystem(Contexts contexts, UIManager screens) : IInitializeSystem, IExecuteSystem
{
    /// <summary>How far outside the window a bubble lives on, as a part of the window's size.</summary>
    private const float Margin = 0.1f;

    private readonly GameContext gameContext = contexts.game;
    private readonly SceneObjectPool pool = SceneObjectPool.Instance;
    private readonly RectTransform contextUiParent = screens.ContextUIParent;
    private ICollector<GameEntity> uiObjectPositionCollector = null!;
    private ICollector<GameEntity> cameraCollector = null!;
    private ICollector<GameEntity> contextUiDestroyed = null!;
    private IGroup<GameEntity> allUiObjects = null!;
    private Vector2 screenSize;

    public void Initialize()
    {
        var placed = GameMatcher.AllOf(GameMatcher.ContextUI, GameMatcher.Position);
        allUiObjects = gameContext.GetGroup(placed);
        uiObjectPositionCollector = gameContext.CreateCollector(placed);
        cameraCollector = gameContext.CreateCollector(
            GameMatcher.AllOf(GameMatcher.Camera, GameMatcher.Position), GameMatcher.AllOf(GameMatcher.Camera, GameMatcher.Orthographic));
        contextUiDestroyed = gameContext.CreateCollector(
            GameMatcher.AllOf(GameMatcher.ContextUI).AnyOf(GameMatcher.Destroyed, GameMatcher.DestroyView));
    }

    public void Execute()
    {
        foreach (var entity in contextUiDestroyed.GetEntities())
        {
            if (!entity.hasContextUI)
                continue;
            entity.contextUI.objects.ForEach(Hide);
            entity.RemoveContextUI();
        }
        contextUiDestroyed.Clear();

        var isViewChanged = cameraCollector.Count > 0 || screenSize != Screen.Size;
        foreach (var entity in isViewChanged ? allUiObjects.GetEntities() : uiObjectPositionCollector.GetEntities())
        {
            if (entity.hasContextUI && entity.hasPosition)
                UpdateUi(entity);
        }
        screenSize = Screen.Size;
        cameraCollector.Clear();
        uiObjectPositionCollector.Clear();
    }

    private void UpdateUi(GameEntity entity)
    {
        var bubbles = entity.contextUI.objects;
        var anchor = (Vector2)entity.position.value;
        if (entity.hasGridElement)
            anchor += entity.gridElement.PivotOffset();
        for (var i = bubbles.Count - 1; i >= 0; i--)
        {
            var bubble = bubbles[i];
            var point = WorldCamera.Main!.WorldToViewport(anchor + bubble.worldOffset);
            if (bubble.deassign)
            {
                Hide(bubble);
                bubbles.RemoveAt(i);
            }
            else if (IsSeen(point.x) && IsSeen(point.y))
            {
                if (!bubble.isShowing && !TryShow(bubble, entity))
                    bubbles.RemoveAt(i);
                else
                    bubble.obj!.RePosition(point);
            }
            else
            {
                Hide(bubble);
            }
        }

        static bool IsSeen(float part) => part is > -Margin and < 1 + Margin;
    }

    /// <summary>A bubble that has no template, or that does not suit its object, is reported once and costs only itself.</summary>
    private bool TryShow(ContextUIComponent.Data bubble, GameEntity entity)
    {
        SceneObject? instance = null;
        try
        {
            instance = pool.GetObject(bubble.id);
            instance.SetActive(true);
            instance.SetParent(contextUiParent.SceneObject);
            instance.Transform.LocalScale = Vector3.One;
            bubble.obj = instance.Need<ContextUIObject>();
            bubble.obj.Show(contextUiParent, entity);
            return bubble.isShowing = true;
        }
        catch (Exception exception)
        {
            ErrorReporting.RecordException(exception);
            pool.PoolObject(instance);
            return false;
        }
    }

    private void Hide(ContextUIComponent.Data bubble)
    {
        if (!bubble.isShowing)
            return;
        bubble.obj!.Hide();
        pool.PoolObject(bubble.obj.SceneObject);
        bubble.obj = null;
        bubble.isShowing = false;
    }
}
