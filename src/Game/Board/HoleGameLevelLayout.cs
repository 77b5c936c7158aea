using System.Globalization;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;

namespace Modules.HoleGame.Runtime.Data.Layout;

/// <summary>A level as it is played.</summary>
public sealed class HoleGameLevelLayout
{
    public List<HoleGameLevelLayoutElement> Elements = [];

    /// <summary>Elements that produce items. They are also in the list of all elements.</summary>
    public List<HoleGameLevelLayoutElement> ProducerElements = [];
    public List<string> Goals = [];

    /// <summary>Every item id whose look the level needs.</summary>
    public HashSet<string> UsedItems = [];
    public string? SurfaceId, SurfaceMaterialId;
    public ModularSurfaceData? ModularSurfaceData;
    public HoleGameBlockersConfigurationData? BlockersConfigurationData;
    public int SurfaceRotation;
    public Vector3 SpawnPosition;

    /// <summary>Set when the level starts.</summary>
    public int LevelId;
    public float StartLevelZoomDistance, StartLevelZoomDuration;

    /// <summary>Saved with an interrupted level. If it differs, an item on the board is different or at another place.</summary>
    public string Mark => Elements.Aggregate(0UL, static (sum, element) => sum + element.Mark).ToString("x", CultureInfo.InvariantCulture);
}

public sealed class HoleGameLevelLayoutElement
{
    public string? Id;
    public string ItemId = "";
    public Vector3 Position, Rotation;
    public float Scale = 1;
    public bool IsGrouped;
    public int GroupId = -1, BlockerDependencyGroupId = -1;

    /// <summary>Only producers have this list.</summary>
    public List<string>? ProducedItemIds;

    /// <summary>The same in each run of the game, as a hash code wouldn't be.</summary>
    internal ulong Mark => ItemId.Select(static sign => (int)sign).Append((int)MathF.Round(Position.X * 10)).Append((int)MathF.Round(Position.Z * 10))
        .Aggregate(14695981039346656037UL, static (sum, part) => (sum ^ (uint)part) * 1099511628211UL);
}
