namespace Quorvel.Pinegrove;

/// <summary>A bubble that is as large as the board around it, whatever the zoom.</summary>
public abstract class BoardBubble : ContextUIObject
{
    public override void RePosition(Vector2 viewportPoint)
    {
        base.RePosition(viewportPoint);
        var scale = Constants.Camera.CAMERA_DEFAULT_SIZE / WorldCamera.Main!.Size;
        rectTransform.LocalScale = new Vector3(scale, scale, 1);
    }
}
