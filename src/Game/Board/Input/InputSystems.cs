namespace Quorvel.Pinegrove;

/// <summary>Turns fingers into what they want from the objects on the board. The order is behaviour: all of a frame's events reach one system before the next.</summary>
public sealed class InputSystems : Feature
{
    public InputSystems(Contexts contexts) : base("InputSystems")
    {
        Add(new TapCleanUpSystem(contexts));
        Add(new TapInputSystem(contexts));
        Add(new DragInputSystem(contexts));
        Add(new SelectInputSystem(contexts));
        Add(new PickUpSystem(contexts));
        Add(new DragSystem(contexts));
        Add(new GridObjectDragSystem(contexts));
        Add(new PutDownSystem(contexts));
        Add(new InputDestroySystem(contexts));
    }
}
