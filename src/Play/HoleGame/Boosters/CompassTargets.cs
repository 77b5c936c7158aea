using System.Numerics;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Who asked for a pointer.</summary>
public enum HoleGameCompassSource { Booster, External }

/// <summary>What a pointer points to.</summary>
public interface IHoleGameCompassItemDataHandler
{
    object Id { get; }

    /// <summary>The pointer may stand over it when it is in sight.</summary>
    bool ShouldShowCursor { get; }
    Vector3 GetTargetPosition();
}

/// <summary>An item, wherever it goes.</summary>
public sealed class HoleGameCompassBoosterItemDataHandler(HoleGameLevelView levelView, int itemIndex) : IHoleGameCompassItemDataHandler
{
    public object Id { get; } = itemIndex;
    public bool ShouldShowCursor => true;
    public Vector3 GetTargetPosition() => levelView.ItemsView.GetItemBounds(itemIndex).Center;
}

public sealed class HoleGameCompassExternalItemDataHandler(object id, Vector3 targetPosition, bool shouldShowCursor) : IHoleGameCompassItemDataHandler
{
    public object Id => id;
    public bool ShouldShowCursor => shouldShowCursor;
    public Vector3 GetTargetPosition() => targetPosition;
}
