/*
 * Connects the course of levels to the ticket data. At wake-up it applies the perk, charges for a
 * daily level that was left running, and claims the tickets that time has brought; it claims again
 * whenever a level starts or is won. These claims depend on the new_daily_puzzle toggle, whereas
 * the static LooseBlueHeart and AddBlueLife don't ask for it.
 */
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Perks.Runtime;

namespace Nelvora.Game.Calendar;

/// <summary>Removes tickets for daily levels, and adds those that have been refilled, by the server's clock.</summary>
public sealed class BlueHeartsSystemManager : LevelEventDependent<BlueHeartsSystemManager>
{
    private IPerksService _perks = null!;
    private IConfigDefaultsService _toggles = null!;

    public bool IsNewDailyPuzzle => _toggles.GetToggle("new_daily_puzzle");

    [Inject]
    public void Construct(IConfigDefaultsService toggles, IPerksService perks) => (_toggles, _perks) = (toggles, perks);

    public override void LevelInitialize(LevelEntranceDetails levelEntranceDetails) => ClaimPassedTime();
    public override void LevelWin(LevelWinParams levelWinParams) => ClaimPassedTime();

    public static void LooseBlueHeart()
    {
        SignalBus.Get<DailyPuzzleSpentSignal>().Invoke();
        // Refilled tickets are claimed before one is taken, because LooseBlueLife decides by the
        // current count whether a refill has to start.
        BlueHeartsSystemData.ClaimPassedTime();
        BlueHeartsSystemData.LooseBlueLife();
    }

    /// <summary>Used when the player has paid to end the waiting.</summary>
    public static void AddBlueLife()
    {
        // Adds nothing if the tickets are already full, yet the arrival is announced all the same.
        BlueHeartsSystemData.IncreaseBlueHeartCount(InventoryUpdateReason.SkipCooldown, 1);
        EventManager.InvokeBlueHeartArrived();
    }

    /// <summary>A daily level that still ran when the game ended costs its ticket now.</summary>
    public void CheckIsLastLevelTracked(LevelHistory lastLevelHistory)
    {
        if (!IsNewDailyPuzzle)
            return;
        // The pattern doesn't match null either, so a player without any level history pays
        // nothing.
        if (lastLevelHistory is { gameState: GameState.DAILYQUEST, levelState: LevelState.InLevel })
            BaseData.SaveTogether(static () =>
            {
                // The ticket and the new state belong together: once the level is no longer
                // InLevel, the next start doesn't charge for it again.
                LooseBlueHeart();
                LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelCancelled);
            });
        ClaimPassedTime();
    }

    protected override void OnWake()
    {
        base.OnWake();
        // Comes before the claim, so that the extra place already counts when refilled tickets are
        // added.
        BlueHeartsSystemData.SetActiveAdditionalLives(_perks.IsPerkActive(PerkType.AdditionalTicketDailyPuzzle) ? 1 : 0);
        CheckIsLastLevelTracked(LevelHistoryData.GetLastLevelHistory());
    }

    private void ClaimPassedTime()
    {
        if (IsNewDailyPuzzle)
            BlueHeartsSystemData.ClaimPassedTime();
    }
}
