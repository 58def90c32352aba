namespace Quorvel.Pinegrove;

/// <summary>A video begins with its first frame, and its picture takes no memory once the player has seen enough. Nothing shows it yet.</summary>
public sealed class VideoTextureResetter : Behaviour
{
    public VideoPlayer? _videoPlayer;
    public Button? _okayButton;

    protected override void OnAwake()
    {
        _okayButton?.Clicked += OnClicked;
        _videoPlayer?.Release();
        _videoPlayer?.FrameIndex = 0;
    }

    private void OnClicked()
    {
        _okayButton!.Clicked -= OnClicked;
        _videoPlayer?.Release();
    }
}
