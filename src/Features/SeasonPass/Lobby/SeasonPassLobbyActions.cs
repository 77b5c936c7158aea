/*
 * Queues one lobby action when the player returns from a level. The action runs the animation of
 * all registered badges at the same time and ends when the last is done, without blocking the
 * lobby flow.
 */
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>After a level, points fly to the badges of all passes, together with all else that the level has brought.</summary>
public sealed class SeasonPassLobbyActions(INelvoPassIconService icons, IActionBatcher batcher) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<LobbyReturnActionsStartSignal>((ScreenArguments _) => CountPoints());
        return Task.CompletedTask;
    }

    private void CountPoints()
    {
        // Min throws on an empty list of numbers, so nothing is queued without badges. The lowest
        // priority among the badges counts for the shared action.
        if (icons.IconControllers.Count > 0)
            batcher.BatchAction(
                new NelvoPassBadgeAccumulationAction(icons.IconControllers.Min(static icon => icon.Priority), icons), SequenceKind.Lobby);
    }
}

public sealed class NelvoPassBadgeAccumulationAction(int priority, INelvoPassIconService icons)
    : RunTaskGameAction(() => Task.WhenAll(icons.IconControllers.ToArray().Select(static icon => icon.ShowLobbyAnimation())), priority),
    IBadgeAndPopupActionHandler
{
    public HandlerKind HandlerKind => HandlerKind.Badge;
    public string EventName => "NelvoPassV2";
    public override bool ShouldBlockFlow => false;

    public bool HasNewVisualUpdate() => true;
}
