using Newtonsoft.Json;

namespace Quorvel.Framework;

public interface IValidatable
{
    /// <summary>Whether everything that must be there is there.</summary>
    bool Validate();
}

/// <summary>Base of the records that travel to and from the servers. Its text form is JSON.</summary>
public abstract class QVObj : IValidatable
{
    public abstract bool Validate();

    public override string ToString() => JsonConvert.SerializeObject(this);
}
