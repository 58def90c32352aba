namespace Hollowmarch.Engine;

/// <summary>Calls listeners that the engine knows nothing of. An exception ends only the call that threw it and is logged.</summary>
internal static class Guarded
{
    /// <param name="what">What the listeners hear, for the log.</param>
    /// <param name="where">The object that it is about, if any.</param>
    public static void Call(Action? listeners, string what, SceneObject? where = null)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, where == null ? what : $"{where.Path}: {what}");
            }
        }
    }
}
