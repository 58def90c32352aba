namespace Quorvel.Pinegrove;

/// <summary>Hears when its list element comes into use and when it is put aside for later.</summary>
public interface IListElement
{
    void Showed() { }

    void Pooled() { }
}
