namespace Quorvel.Pinegrove;

/// <summary>Counted locks: dragging and tapping stay disabled until every request has been taken back.</summary>
public static class InputExtensions
{
    public static void DisableDragging(this InputContext context)
    {
        if (context.hasInputDraggableDisabled)
            context.inputDraggableDisabled.counter++;
        else
            context.SetInputDraggableDisabled(1);
    }

    public static void EnableDragging(this InputContext context)
    {
        if (context.hasInputDraggableDisabled && --context.inputDraggableDisabled.counter <= 0)
            context.RemoveInputDraggableDisabled();
    }

    public static void DisableTapping(this InputContext context)
    {
        if (context.hasInputTapDisabled)
            context.inputTapDisabled.counter++;
        else
            context.SetInputTapDisabled(1);
    }

    public static void EnableTapping(this InputContext context)
    {
        if (context.hasInputTapDisabled && --context.inputTapDisabled.counter <= 0)
            context.RemoveInputTapDisabled();
    }
}

public static class FingerExtensions
{
    /// <summary>Whether the finger touches a screen element and not the board; asked once for each event.</summary>
    public static bool IsOverGUI(this FingerComponent finger) => finger.isOverGUICached ??= finger.isOverGUI();
}
