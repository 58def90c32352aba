namespace Quorvel.Pinegrove;

/// <summary>Plays a sound, or any one of a group.</summary>
public sealed class PlaySoundActionSystem(Contexts contexts) : ActionSystem(contexts)
{
    /// <summary>So far beyond the edges of the screen, as a part of its size, an object is still heard.</summary>
    private const float Earshot = 0.1f;

    protected override Matcher<ActionEntity> ActionFilter => ActionMatcher.PlaySound;

    protected override bool OnExecute(ActionEntity entity)
    {
        var sound = entity.playSound;
        if (sound.dontPlayIfNotOnScreen && entity.actionInfo.info.activator is { } activator && !IsOnScreen(activator))
            return true;
        if (!string.IsNullOrEmpty(sound.key))
            AppServices.Audio.PlayEffect(sound.key);
        else if (sound.group is { Length: > 0 } group)
            AppServices.Audio.PlayEffect(RandomUtils.RandomFromArray(group));
        return true;
    }

    private static bool IsOnScreen(GameEntity entity)
    {
        if (!entity.hasPosition)
            return false;
        var point = WorldCamera.Main!.WorldToViewport(entity.position.value);
        return IsNear(point.x) && IsNear(point.y);

        static bool IsNear(float coordinate) => coordinate is > -Earshot and < 1 + Earshot;
    }
}
