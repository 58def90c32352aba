namespace Quorvel.Pinegrove;

/// <summary>Places parts of a screen anew whenever their room changes or the window turns from wide to tall.</summary>
public sealed class Arrangement : Behaviour
{
    public Action Arrange { get; set; } = static () => { };

    protected override void OnEnabled()
    {
        Rect.Resized += Arrange;
        Screen.Resized += Arrange;
        Arrange();
    }

    protected override void OnDisabled()
    {
        Rect.Resized -= Arrange;
        Screen.Resized -= Arrange;
    }
}
