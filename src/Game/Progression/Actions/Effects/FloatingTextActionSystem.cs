namespace Quorvel.Pinegrove;

/// <summary>Shows a text that floats away.</summary>
public sealed class FloatingTextActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.FloatingText;

    protected override bool OnExecute(ActionEntity entity)
    {
        var text = entity.floatingText;
        var data = new FloatingTextManager.FloatingTextData
        {
            text = text.text,
            worldPosition = entity.actionInfo.info.activatePosition,
            layer = text.layer == 0 ? FloatingTextManager.FloatingTextData.Layer.World : FloatingTextManager.FloatingTextData.Layer.UI,
            // An action without a colour means the template's.
            color = text.color == default ? null : text.color,
        };
        if (text.duration > 0)
            data.duration = text.duration;
        if (text.size > 0)
            data.size = text.size;
        if (!string.IsNullOrEmpty(text.resource))
            data.resource = text.resource;
        FloatingTextManager.Instance.Create(data);
        return true;
    }
}
