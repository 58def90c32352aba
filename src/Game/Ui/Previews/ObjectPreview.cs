using System.Globalization;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Shows a board object as a picture, as large as its rectangle allows.</summary>
public sealed class ObjectPreview : Behaviour
{
    private const int BlurRadius = 2;
    private const int BlurIterations = 2;

    private Picture? rawImage;
    private float currentAspectRatio;
    private CustomObjectPreviewSize.Data? customSize;
    private CustomObjectPreviewSize.Data? worldSize;
    private string? currentObjectId;
    private int currentWidth;
    private int currentHeight;
    private GetPreviewOperation? lastRequest;

    public string objectId = "";
    public bool blur;

    /// <summary>Uses the quality given here.</summary>
    public bool overrideSettings;
    public ObjectPreviewerSettings.Quality quality;

    /// <summary>Waits with the picture until there is somebody to see it.</summary>
    public bool dontRenderIfCulled;
    public Vector2Int defaultSize = new(50, 50);

    public Texture? Texture => currentObjectId == null ? null : rawImage!.Texture;

    /// <summary>A large display shows each unit of the canvas as several pixels.</summary>
    private static float PixelsPerUnit => MathF.Max(1, Screen.PixelsPerUnit * WideWindowScale.OfPanels);

    private int Width => (int)(Rect.Rect.Width * PixelsPerUnit);

    private int Height => (int)(Rect.Rect.Height * PixelsPerUnit);

    public void SetObjectId(string id)
    {
        objectId = id;
        if (SceneObject.ActiveInHierarchy)
            RebuildPreview();
    }

    /// <summary>Asks for the picture unless it is shown already.</summary>
    public void RebuildPreview()
    {
        if (string.IsNullOrEmpty(objectId))
            return;
        Initialize();
        if (dontRenderIfCulled && rawImage.IsCulled)
            return;
        var (width, height) = (Width, Height);
        if (width == 0 || height == 0)
        {
            width = width == 0 ? defaultSize.x : width;
            height = height == 0 ? defaultSize.y : height;
            ReportZeroSize(width, height);
        }
        if (currentObjectId != objectId || (width, height) != (currentWidth, currentHeight))
            SceneAttachment.AttachCoroutine(Rebuild());
    }

    /// <summary>Gives the picture back.</summary>
    public void Clear()
    {
        if (currentObjectId == null)
            return;
        if (blur)
            rawImage!.Texture?.Dispose();
        ObjectPreviewer.Instance.ReleaseTexture(currentObjectId, currentWidth, currentHeight);
        currentObjectId = null;
        currentWidth = currentHeight = -1;
        customSize = worldSize = null;
        rawImage!.Texture = null;
        rawImage.Alpha = 0;
    }

    /// <summary>The names from the root down to the object, for reports.</summary>
    public static string GetSceneObjectPath(SceneObject place) => $"/{place.Path}";

    protected override void OnEnabled()
    {
        Initialize();
        Screen.Resized += RebuildPreview;
        if (lastRequest == null || (lastRequest.id, lastRequest.width, lastRequest.height) != (objectId, Width, Height))
            RebuildPreview();
    }

    protected override void OnDisabled()
    {
        Screen.Resized -= RebuildPreview;
        if (lastRequest != null)
            ObjectPreviewer.Instance.CancelRequest(lastRequest);
        lastRequest = null;
        Clear();
    }

    [System.Diagnostics.CodeAnalysis.MemberNotNull(nameof(rawImage))]
    private void Initialize()
    {
        if (rawImage != null)
            return;
        rawImage = SceneObject.InCanvas("_raw", SceneObject).Add<Picture>(static picture => (picture.RaycastTarget, picture.Alpha) = (false, 0));
        rawImage.CulledChanged += isCulled =>
        {
            if (dontRenderIfCulled && !isCulled)
                RebuildPreview();
        };
        Rect.Resized += UpdateRawImageSize;
    }

    /// <summary>Runs to its end whatever becomes of the widget, so that every picture is given back.</summary>
    private IEnumerator<Wait?> Rebuild()
    {
        if (dontRenderIfCulled)
        {
            yield return null;
            if (rawImage!.IsCulled)
                yield break;
        }
        if (lastRequest != null && ObjectPreviewer.Instance.CancelRequest(lastRequest))
            lastRequest = null;
        Clear();
        var request = ObjectPreviewer.Instance.GetPreview(
            objectId, Width, Height, overrideSettings ? new ObjectPreviewerSettings { quality = quality } : null);
        lastRequest = request;
        if (request.keepWaiting)
            yield return Wait.Until(() => !request.keepWaiting);
        if (request.isCancelled)
            yield break;

        if (request.isError)
            ErrorReporting.RecordException("Request error", $"{GetSceneObjectPath(SceneObject)} {request.errorText}");
        else if (request == lastRequest)
            Show(request);
        else
            ObjectPreviewer.Instance.ReleaseTexture(request.id, request.width, request.height);
    }

    private void Show(GetPreviewOperation request)
    {
        var texture = request.texture!;
        rawImage!.Texture = blur ? new LinearBlur().Blur(texture, BlurRadius, BlurIterations) : texture;
        rawImage.Alpha = 1;
        currentAspectRatio = (float)texture.Width / texture.Height;
        currentObjectId = request.id;
        currentWidth = request.width;
        currentHeight = request.height;
        customSize = request.customSize;
        worldSize = request.worldSize;
        lastRequest = null;
        UpdateRawImageSize();
    }

    /// <summary>Fits the picture, or the frame that the object asks for, into the rectangle.</summary>
    private void UpdateRawImageSize()
    {
        if (currentObjectId == null)
            return;
        var (room, aspect) = (Rect.Rect, customSize is { } wanted ? wanted.width / wanted.height : currentAspectRatio);
        var size = room.Width < aspect * room.Height ? new Vector2(room.Width, room.Width / aspect) : new Vector2(aspect * room.Height, room.Height);
        var offset = Vector2.Zero;
        if (customSize is { } custom && worldSize is { } world)
        {
            size = size * world.size / custom.size;
            offset = (custom.offset - world.offset) / world.size;
        }
        rawImage!.Rect.AnchoredPosition = -1 * size * offset;
        rawImage.Rect.SizeDelta = size;
    }

    private void ReportZeroSize(int width, int height) =>
        ErrorReporting.RecordException("Object Preview Error", "Width and height cannot be zero", new Dictionary<string, string>
        {
            ["path"] = GetSceneObjectPath(SceneObject),
            ["objectId"] = objectId,
            ["width"] = width.ToString(CultureInfo.InvariantCulture),
            ["height"] = height.ToString(CultureInfo.InvariantCulture),
            ["isActive"] = SceneObject.ActiveInHierarchy.ToString(),
            ["scale"] = Transform.LocalScale.ToString(),
        });
}
