namespace Quorvel.Pinegrove;

/// <summary>Holds the screens of one kind and shows them by their id.</summary>
public interface ILayer
{
    void ShowById(string id, IScreenProperties? properties);

    void HideById(string id);

    bool IsRegistered(string id);

    /// <summary>Whether the screen is to be seen, also on its way out.</summary>
    bool IsActive(string id);
}
