using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>Which game this is.</summary>
public sealed class AppSnapshot : ISnapshot
{
    public byte[] Take() => Snapshot.Encode($"Version: {AppSettings.version} | Build Number: {AppSettings.buildNumber}");
}

/// <summary>All rows of the saved game.</summary>
public sealed class DatabaseSnapshot : ISnapshot
{
    public byte[] Take() => Snapshot.Encode(QVJson.Serialize(GameServices.Data.DB.GetAllData()));
}

/// <summary>What the player sees of the world, without the screens above it.</summary>
public sealed class SSSnapshot : ISnapshot
{
    public byte[] Take() => OffscreenPicture.DrawView(1080, 1920);
}
