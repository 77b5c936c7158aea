using Data.DataBaseNS;
using Levels;
using Nelvora.Core.Signals;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>The next area lies before the player: the lobby behind may become its own.</summary>
public sealed class AreaEnteredSignal : Signal;

/// <summary>News about areas for the lobby.</summary>
/// <param name="Done">The completed area whose prize is waiting.</param>
/// <param name="Next">The area that comes next.</param>
public sealed record AreaNews(ContentBlockViewData? Done, CollectionScreenContentPackData? Next)
{
    public IslandLook NextLook => IslandLook.Of(ContentBlockBackgroundController.NameOf(Next?.BackgroundAssetRef));
}

/// <summary>
/// When the player has won an area's last level, the lobby first looks as before. The change to the next area happens before the player's eyes.
/// </summary>
public sealed class AreaChange(IContentBlockBackgroundController scenery, IContentBlockService blocks)
{
    private string? _entered;

    /// <summary>The view that is still shown of the area before.</summary>
    public ContentBlockBackgroundView? Left => Next != null ? Shown : null;

    /// <summary>Null if the visible area is the player's own.</summary>
    public CollectionScreenContentPackData? Next =>
        !blocks.IsAlreadyEnteredEGT
        && Shown is { ContentName.Length: > 0 } shown
        && blocks.CurrentBlock is { } next
        && next.name != shown.ContentName
        && next.name != _entered
            ? next : null;

    /// <summary>The island that the player sees.</summary>
    public ContentBlockBackgroundView? Shown => scenery.RTLAnimationView as ContentBlockBackgroundView;

    /// <summary>
    /// The area that arrives after the farewell to a completed one. If the game was closed before the farewell, the lobby already shows
    /// the next area, but the player has not seen it arrive.
    /// </summary>
    public CollectionScreenContentPackData? After(ContentBlockViewData? done) =>
        Next ?? (done?.NextBlockUnlockLevel == PlayerData.Progress && blocks.CurrentBlock is { } next && next.fromLevel == PlayerData.Progress
            ? next : null);

    public void Enter() => _entered = blocks.CurrentBlock?.name;
}
