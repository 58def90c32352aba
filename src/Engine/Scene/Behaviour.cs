using System.Collections.Concurrent;
using System.Reflection;

namespace Hollowmarch.Engine;

/// <summary>
/// Something a scene object does. The callbacks come in this order: awake and enabled when the object first
/// becomes active, start before its first frame, then frames; disabled when it rests, destroyed at its end.
/// An exception ends only the callback that threw it and is logged.
/// </summary>
public abstract class Behaviour
{
    private bool complete;
    private bool awake;
    private bool enabled = true;

    public SceneObject SceneObject { get; private set; } = null!;

    public Transform Transform => SceneObject.Transform;

    public RectTransform Rect => SceneObject.Rect;

    /// <summary>Switches this behaviour alone; its object stays as it is.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            RefreshActive();
        }
    }

    /// <summary>Enabled, on an object that is active in the hierarchy.</summary>
    public bool IsActive { get; private set; }

    internal bool Started { get; private set; }

    /// <summary>Makes the parts on its own object and below it, once, before anything else happens to it.</summary>
    public virtual void Build() { }

    /// <summary>Once, at the first moment the object is active.</summary>
    protected virtual void OnAwake() { }

    protected virtual void OnEnabled() { }

    /// <summary>Once, before the first frame.</summary>
    protected virtual void OnStart() { }

    /// <summary>Every frame while active.</summary>
    protected virtual void OnFrame() { }

    /// <summary>Every frame after all <see cref="OnFrame"/> calls, routines and tweens, before layout and drawing.</summary>
    protected virtual void OnLateFrame() { }

    protected virtual void OnDisabled() { }

    /// <summary>True when the window is minimised, false when it is back. No frame runs in between.</summary>
    protected virtual void OnPause(bool paused) { }

    /// <summary>The program ends: the last chance to save.</summary>
    protected virtual void OnQuit() { }

    protected virtual void OnDestroyed() { }

    /// <summary>Runs a routine on this object; its first step runs inside the call.</summary>
    public Routine StartRoutine(IEnumerator<Wait?> steps) => SceneObject.Scene.Routines.Start(SceneObject, steps);

    internal virtual void Join(SceneObject sceneObject) => SceneObject = sceneObject;

    /// <summary>The behaviour's own object has been switched off, not one above it. The behaviour may have rested already.</summary>
    internal virtual void SwitchedOff() { }

    /// <summary>All fields are set, so the callbacks may begin.</summary>
    internal void Complete()
    {
        complete = true;
        RefreshActive();
    }

    internal void RefreshActive()
    {
        if (!complete)
            return;
        var nowActive = enabled && SceneObject.ActiveInHierarchy;
        if (SceneObject.ActiveInHierarchy && !awake)
        {
            awake = true;
            Guarded(Callback.Awake);
            nowActive = enabled && SceneObject.ActiveInHierarchy;
        }
        if (nowActive == IsActive)
            return;
        IsActive = nowActive;
        if (nowActive)
            SceneObject.Scene.Behaviours.Add(this, BehaviourTraits.Of(GetType()));
        else
            SceneObject.Scene.Behaviours.Remove(this);
        Guarded(nowActive ? Callback.Enabled : Callback.Disabled);
    }

    internal void End()
    {
        RefreshActive();
        if (awake)
            Guarded(Callback.Destroyed);
    }

    internal void Frame()
    {
        if (!Started)
        {
            Started = true;
            Guarded(Callback.Start);
            SceneObject.Scene.Behaviours.Started(this, BehaviourTraits.Of(GetType()));
        }
        if (IsActive)
            Guarded(Callback.Frame);
    }

    internal void LateFrame()
    {
        if (Started)
            Guarded(Callback.LateFrame);
    }

    internal void Pause(bool paused) => Guarded(paused ? Callback.Pause : Callback.Resume);

    internal void Quit() => Guarded(Callback.Quit);

    private void Guarded(Callback callback)
    {
        try
        {
            switch (callback)
            {
                case Callback.Awake: OnAwake(); break;
                case Callback.Enabled: OnEnabled(); break;
                case Callback.Start: OnStart(); break;
                case Callback.Frame: OnFrame(); break;
                case Callback.LateFrame: OnLateFrame(); break;
                case Callback.Disabled: OnDisabled(); break;
                case Callback.Pause: OnPause(true); break;
                case Callback.Resume: OnPause(false); break;
                case Callback.Quit: OnQuit(); break;
                case Callback.Destroyed: OnDestroyed(); break;
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"{SceneObject.Path}: {GetType().Name}");
        }
    }

    private enum Callback { Awake, Enabled, Start, Frame, LateFrame, Disabled, Pause, Resume, Quit, Destroyed }
}

public static class BehaviourTemplate
{
    extension<T>(T) where T : Behaviour, new()
    {
        /// <summary>Every behaviour that builds itself is a template, for lists and <see cref="Templates"/>.</summary>
        public static void Build(SceneObject place) => place.Add<T>();
    }
}

/// <summary>Which per-frame callbacks a behaviour class really has, so that the others are never called.</summary>
internal sealed record BehaviourTraits(bool HasStart, bool HasFrame, bool HasLateFrame)
{
    private static readonly ConcurrentDictionary<Type, BehaviourTraits> Known = new();

    public static BehaviourTraits Of(Type type) => Known.GetOrAdd(type, static t =>
        new BehaviourTraits(Overrides(t, "OnStart"), Overrides(t, "OnFrame"), Overrides(t, "OnLateFrame")));

    private static bool Overrides(Type type, string callback) =>
        type.GetMethod(callback, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Behaviour);
}
