namespace Quorvel.Pinegrove;

/// <summary>One side of a talk: everybody who ever stands there, and where.</summary>
public sealed class UIDialogueActorSlots : Behaviour
{
    private readonly Dictionary<string, UIDialogueActor> dialogueActors = [];

    /// <summary>"left" or "right".</summary>
    public string position = "";

    /// <summary>Where somebody waits who has not come yet.</summary>
    public Transform newSlot = null!;

    /// <summary>The places of the first, the second and so on.</summary>
    public Transform[] slots = [];
    public Action<SceneObject> template = null!;

    /// <summary>Tells who of this side speaks; the actor is the sender.</summary>
    public event EventHandler<ActiveActorChanged>? OnActiveActorChanged;

    /// <summary>Calls in everybody of a talk, with all the faces that they will make.</summary>
    public void InitializeActors(DialogueData dialogueData)
    {
        foreach (var actor in dialogueActors.Values)
            actor.Dismiss();
        dialogueActors.Clear();
        foreach (var looks in dialogueData.statements.Values.SelectMany(static statement => statement.actors).Where(IsHere).GroupBy(static actor => actor.actorId))
        {
            var view = SceneObject.InCanvas(looks.Key, SceneObject, active: false);
            template(view);
            view.Transform.LocalPosition = newSlot.LocalPosition;
            var actor = view.Need<UIDialogueActor>();
            actor.Initialize(looks.Key, looks.Select(static look => look.emotion).Distinct(), newSlot.LocalPosition);
            actor.OnActiveActorChanged += (sender, change) => OnActiveActorChanged?.Invoke(sender, change);
            dialogueActors.Add(looks.Key, actor);
        }
    }

    /// <summary>Shows who is there during one line.</summary>
    public void SetActors(IReadOnlyCollection<StatementActorData> actors)
    {
        foreach (var (id, view) in dialogueActors)
        {
            if (!actors.Any(actor => actor.actorId == id && IsHere(actor)))
                view.Hide();
        }
        foreach (var (slot, actor) in actors.Where(actor => IsHere(actor) && dialogueActors.ContainsKey(actor.actorId)).Index())
            dialogueActors[actor.actorId].Show(actor.emotion, slots[slot].LocalPosition, actor.active, actor.effect, position == "right");
    }

    private bool IsHere(StatementActorData actor) => actor.position == position;
}
