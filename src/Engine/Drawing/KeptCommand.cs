using System.Numerics;

namespace Hollowmarch.Engine;

/// <summary>What a resting sprite has drawn. It holds for one place and one view.</summary>
/// <param name="View">The number of the view; 0 holds for none.</param>
/// <param name="Command">Empty for a sprite outside the window.</param>
internal readonly record struct KeptCommand(int View, Matrix3x2 Place, DrawCommand Command);
