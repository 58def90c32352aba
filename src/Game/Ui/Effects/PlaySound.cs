namespace Quorvel.Pinegrove.Ui;

/// <summary>Gives a part of a screen its sound. The action of the same name plays sounds for the board.</summary>
public sealed class PlaySound : Behaviour
{
    public string key = "";

    /// <summary>Any sound of this group, where there is no key.</summary>
    public string group = "";
    public float volume = 1;
    public float pitch = 1;
    public bool playOnEnable;

    public void Play()
    {
        if (key != "")
            AppServices.Audio.PlayEffect(key, volume, pitch);
        else if (group != "")
            AppServices.Audio.PlayRandomEffectFromGroup(group, volume, pitch);
    }

    protected override void OnEnabled()
    {
        if (playOnEnable)
            Play();
    }
}
