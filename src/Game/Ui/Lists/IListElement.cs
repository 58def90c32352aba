namespace Quorvel.Pinegrove;

/// Hears when its list element comes into use and when it is put aside for later.
public interface IListElement
{
    void Showed();

    void Pooled();
}
