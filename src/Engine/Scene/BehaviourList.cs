namespace Hollowmarch.Engine;

/// <summary>The active behaviours with frame callbacks, in the order in which they became active.</summary>
internal sealed class BehaviourList
{
    private readonly CallList frames = new();
    private readonly CallList lateFrames = new();

    public void Add(Behaviour behaviour, BehaviourTraits traits)
    {
        if (traits.HasFrame || !behaviour.Started && (traits.HasStart || traits.HasLateFrame))
            frames.Add(behaviour);
        if (traits.HasLateFrame)
            lateFrames.Add(behaviour);
    }

    public void Remove(Behaviour behaviour)
    {
        frames.Remove(behaviour);
        lateFrames.Remove(behaviour);
    }

    /// <summary>Whoever only waited for its start needs no further frames.</summary>
    public void Started(Behaviour behaviour, BehaviourTraits traits)
    {
        if (!traits.HasFrame)
            frames.Remove(behaviour);
    }

    public void Frame() => frames.Call(static behaviour => behaviour.Frame());

    public void LateFrame() => lateFrames.Call(static behaviour => behaviour.LateFrame());

    /// <summary>A list that may change while it is walked: a leaver is skipped, a newcomer waits for the next frame.</summary>
    private sealed class CallList
    {
        private readonly List<Behaviour?> members = [];
        private readonly Dictionary<Behaviour, int> places = [];
        private int holes;

        public void Add(Behaviour behaviour)
        {
            places[behaviour] = members.Count;
            members.Add(behaviour);
        }

        public void Remove(Behaviour behaviour)
        {
            if (!places.Remove(behaviour, out var place))
                return;
            members[place] = null;
            holes++;
        }

        public void Call(Action<Behaviour> call)
        {
            var count = members.Count;
            for (var i = 0; i < count; i++)
            {
                if (members[i] is { } behaviour)
                    call(behaviour);
            }
            if (holes > 32 && holes > members.Count / 4)
                Close();
        }

        private void Close()
        {
            members.RemoveAll(static member => member == null);
            holes = 0;
            for (var i = 0; i < members.Count; i++)
                places[members[i]!] = i;
        }
    }
}
