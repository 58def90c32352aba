namespace Quorvel.Pinegrove;

/// <summary>Whether a card of the task list has its place. It loses it whenever it is not seen.</summary>
internal sealed class CardPlace : Behaviour
{
    public bool IsTaken { get; set; }

    protected override void OnDisabled() => IsTaken = false;
}
