namespace Modules.HoleGame.Runtime.View;

/// <summary>The target of a pointer.</summary>
public interface IHoleGameCompassItemDataHandler
{
    object Id { get; }

    /// <summary>True if the pointer may stand over the target while that is in sight.</summary>
    bool ShouldShowCursor { get; }
    Vector3 GetTargetPosition();
}

/// <summary>An item as the target. The pointer follows it wherever it goes.</summary>
public sealed class HoleGameCompassBoosterItemDataHandler(HoleGameLevelView levelView, int itemIndex) : IHoleGameCompassItemDataHandler
{
    private Vector3 _lastSeen;

    public object Id { get; } = itemIndex;
    public bool ShouldShowCursor => true;

    /// <summary>A thing that was just swallowed keeps its last place until its pointer is gone.</summary>
    public Vector3 GetTargetPosition() =>
        levelView.ItemsView.HasItem(itemIndex) ? _lastSeen = levelView.ItemsView.GetItemBounds(itemIndex).Center : _lastSeen;
}

public sealed class HoleGameCompassExternalItemDataHandler(object id, Vector3 targetPosition, bool shouldShowCursor) : IHoleGameCompassItemDataHandler
{
    public object Id => id;
    public bool ShouldShowCursor => shouldShowCursor;
    public Vector3 GetTargetPosition() => targetPosition;
}
