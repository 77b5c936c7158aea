/*
 * Plays an animation of the won level's goals when the player returns to the lobby.
 * LevelCompleteGreeting checks whether one is due and, if so, hands the goal ids and the lobby's
 * current animation view to a LevelCompleteRTLAnimationAction. When run, that action turns the ids
 * into pictures, reports the showing and awaits the view. Without a view or pictures it ends
 * quietly, with no report.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.Core.Scripts.Stats;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Engine.Drawing;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.HoleGame.Catalogue;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.HoleGame.Flow;

/// <summary>Shows in the lobby how the goals of the won level arrive in its scenery.</summary>
public sealed class LevelCompleteRTLAnimationAction(
    List<string> goalItemIds, IHoleGameConfiguration holeGameConfig, IContentBlockRTLAnimationView? animationView,
    IContentBlockService contentBlockService, AppCycleAnalyticsService analytics)
    : GameAction(ActionPriority)
{
    /// <summary>Comes before all that the lobby shows after a level.</summary>
    private const int ActionPriority = -1;

    public override void Run() => RunToTheEnd(Play);

    private async Task Play()
    {
        try
        {
            // Prefers the single picture to the thumbnail and drops goals that have neither or
            // aren't in the catalogue. Three ids with one unknown give two pictures.
            List<Sprite> pictures =
                [.. goalItemIds.Select(holeGameConfig.GetConfig).Select(static goal => goal?.Single ?? goal?.Thumbnail).OfType<Sprite>()];
            if (animationView == null || pictures.Count == 0)
                return;
            // Names all goal ids, even those without a picture, in braces: ids a and b give {a,b}.
            // It is sent before the animation, so a showing that fails halfway is still reported.
            analytics.SendLobbyRtlAnimationShown(
                contentBlockService.CurrentBlock?.name ?? "default", $"{{{string.Join(',', goalItemIds)}}}", animationView.IsDefault);
            await animationView.PlayAnimationAsync(pictures);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // A failed animation is logged and the task still ends normally; a cancellation is not
            // caught and passes on.
            Logger?.Error($"RTL animation failed: {error}", "RTLAnimation");
        }
    }
}

public sealed class LevelCompleteGreeting(
    IHoleGameController level, IHoleGameConfiguration holeGameConfig, IContentBlockBackgroundController background,
    IContentBlockService contentBlockService, IConfigDefaultsService defaults, AppCycleAnalyticsService analytics)
    : ILobbyActionSource
{
    public bool IsAboutLastLevel => true;

    /// <summary>
    /// The action keeps its own priority of -1, whatever priority is passed in.
    /// </summary>
    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority) =>
        requestFrom == RequestFrom.ReturnToLobby && defaults.GetToggle("qv_rtl_level_complete_animation")
        && LevelHistoryData.GetLastLevelHistory() is { gameState: GameState.NORMALSEQUENCE, levelState: LevelState.LevelWon }
            ? [new LevelCompleteRTLAnimationAction(
                level.CurrentLevelLayout?.Goals ?? [], holeGameConfig, background.RTLAnimationView, contentBlockService, analytics)]
            : [];
}
