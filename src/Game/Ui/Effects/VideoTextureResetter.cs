namespace Quorvel.Pinegrove;

/// <summary>A video begins with its first frame, and its picture takes no memory once the player has seen enough.</summary>
public sealed class VideoTextureResetter : Behaviour
{
    public VideoPlayer? videoPlayer;
    public Button? okayButton;

    protected override void OnAwake()
    {
        okayButton?.Clicked += OnClicked;
        videoPlayer?.Release();
        videoPlayer?.FrameIndex = 0;
    }

    private void OnClicked()
    {
        okayButton!.Clicked -= OnClicked;
        videoPlayer?.Release();
    }
}
