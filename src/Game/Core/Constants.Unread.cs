namespace Quorvel.Pinegrove;

/// <summary>Names without effect that other programs may rely on: changing one changes nothing that a player sees.</summary>
public static partial class Constants
{
    public static partial class Game
    {
        public const float MOVE_TO_EMPTY_CELL_ANIMATION_TIME = 0.4f;
        public const int SIDE_QUEST_AMOUNT = 1;
        public const int SHOW_RATE_ME_AT_FOG_AREA = 12;
        public static readonly bool IS_CHAIN_MERGE = false;
        public static readonly bool MERGE_CHECK_NEXT_OBJECT = false;
        public static readonly bool MERGE_TWO = true;
        public static readonly bool MERGE_DEAD_TILE = true;
    }

    public static partial class Camera
    {
        public const float CAMP_MAX_ZOOM_OUT = 2.1f;
        public const float CAMP_MAX_ZOOM_IN = 0.8f;
        public static readonly Rect CAMP_BOUNDS = new(-20, 5, 80, 60);
        public const float PLAYER_FOLLOW_SPEED = 10;
        public const int BOUND_GAP = 5;
        public const int TUTORIAL_LEVEL_BOUND_GAP = 20;
    }

    public static partial class UI
    {
        // Badges that nothing counts, so that they are never seen.
        public const string BOOK_BADGE_ID = "Book";
        public const string SHOP_BADGE_ID = "Shop";
        public const string AUTO_HARVEST_BADGE_ID = "Auto";
        public const string SHOP_MINIONS_BADGE_ID = "Minion";
        public const string SHOP_BUILDINGS_BADGE_ID = "Building";
        public const string DRONE_BADGE_ID = "Drone";
    }
}
