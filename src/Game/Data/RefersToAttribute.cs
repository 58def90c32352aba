namespace Quorvel.Pinegrove;

/// <summary>
/// The field names records that have this component: one, several with commas between them, a list, or the keys of a map.
/// The tests of the content look for all of them.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RefersToAttribute(Type component) : Attribute
{
    public Type Component => component;
}
