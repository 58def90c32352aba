namespace Quorvel.Pinegrove;

/// One icon in flight.
public sealed class FloatingImage;
