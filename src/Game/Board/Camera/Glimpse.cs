namespace Quorvel.Pinegrove;

/// <summary>
/// What the game shows on the board is one gesture: there, a short rest, and back to where the player has had the view. Any press on
/// the board ends it for good.
/// </summary>
/// <param name="Start">Where the present glide has begun.</param>
/// <param name="StartSize">How much of the board the view showed there.</param>
/// <param name="Goal">Where it leads, and where the view rests then.</param>
/// <param name="Home">Where the view is when all is over.</param>
/// <param name="Rest">Seconds at the goal.</param>
internal sealed record Glimpse(Vector2 Start, float StartSize, Vector2 Goal, Vector2 Home, float Rest);
