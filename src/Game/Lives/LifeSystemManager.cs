/*
 * Keeps the maximum of lives in step with the perk and the weekly pass, and settles lives around
 * levels. The signals heard since OnWake, and OnStart, lead through SetActiveAdditionalLives,
 * which works out the maximum, to UpdateMaxLifeCount, which adapts the lives to it.
 * LastLevelFoundSignal leads to CheckIsLastLevelTracked, which charges for a level that was left.
 * The numbers live in the static LifeSystemData, and Construct must have set the services before
 * they are asked.
 */
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.NelvoPass.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Perks.Runtime;

namespace Nelvora.Game.Lives;

/// <summary>Removes lives for levels, adds refilled ones, and knows the maximum.</summary>
public sealed class LifeSystemManager : LevelEventDependent<LifeSystemManager>
{
    private const int IncreasedMaxLifeCount = 8;

    private IPerksService _perks = null!;
    private IWeeklyPass? _pass;
    private IConfigDefaultsService _toggles = null!;
    private ILevelRecoveryModeStateProvider _recovery = null!;

    private bool HasMoreRoom => _perks.IsPerkActive(PerkType.IncreaseLivesRefillTo8);

    [Inject]
    public void Construct(
        IPerksService perks, IConfigDefaultsService toggles, ILevelRecoveryModeStateProvider recovery, IWeeklyPass? pass = null) =>
        (_perks, _pass, _toggles, _recovery) = (perks, pass, toggles, recovery);

    public override void LevelInitialize(LevelEntranceDetails levelEntranceDetails) => LifeSystemData.ClaimPassedTime();
    public override void LevelWin(LevelWinParams levelWinParams) => LifeSystemData.ClaimPassedTime();

    /// <summary>
    /// The largest of the three wins, so perk and pass don't add up: with a usual 5 and a pass of
    /// 6, the maximum is 6 without the perk and 8 with it. No pass counts as 0.
    /// </summary>
    public void SetActiveAdditionalLives(bool active) =>
        UpdateMaxLifeCount(Math.Max(LifeSystemData.UsualMaxLifeCount, Math.Max(active ? IncreasedMaxLifeCount : 0, _pass?.LifeCount ?? 0)));

    /// <summary>If the maximum grows, the player gets the new lives at once. If it shrinks, those above it are gone.</summary>
    public static void UpdateMaxLifeCount(int newMaxLifeCount) => BaseData.SaveTogether(() =>
    {
        var before = LifeSystemData.MaxLifeCount;
        // Must be set before IncreaseLife, which stops at it. Going from 5 to 8 with 2 lives gives
        // 5 lives; going from 8 to 5 with 7 lives takes 2.
        LifeSystemData.MaxLifeCount = newMaxLifeCount;
        if (before < newMaxLifeCount)
            LifeSystemData.IncreaseLife(newMaxLifeCount - before);
        else if (LifeSystemData.CurrentLifeCount > newMaxLifeCount)
            LifeSystemData.LooseLife(LifeSystemData.CurrentLifeCount - newMaxLifeCount);
    });

    /// <summary>A level that was left by ending the game costs its life.</summary>
    public void CheckIsLastLevelTracked(LevelHistory lastLevelHistory)
    {
        // Comes first because claimed lives are cut off at the maximum.
        CheckMaxLifeCount();
        // Levels of the daily puzzle cost tickets, not lives.
        if (lastLevelHistory.gameState == GameState.DAILYQUEST && _toggles.GetToggle("new_daily_puzzle"))
            return;
        LifeSystemData.ClaimPassedTime();
        if (lastLevelHistory.gameState is not (GameState.NORMALSEQUENCE or GameState.DAILYQUEST) || !lastLevelHistory.WasLeft(_recovery))
            return;
        // With 5 of 5 lives and a level begun 40 minutes ago, this leaves 4 and starts the refill
        // at that beginning. At 30 minutes a life, the claim below then gives one back.
        LifeSystemData.LooseLifeOnGameStart(lastLevelHistory.startDateTime);
        LifeSystemData.ClaimPassedTime();
    }

    private void CheckMaxLifeCount()
    {
        if (HasMoreRoom || _pass?.LifeCount > 0)
            SetActiveAdditionalLives(HasMoreRoom);
    }

    protected override void OnWake()
    {
        base.OnWake();
        Listen<LastLevelFoundSignal>(CheckIsLastLevelTracked);
        Listen<PerkActivatedSignal>(() => SetActiveAdditionalLives(true), PerkType.IncreaseLivesRefillTo8);
        Listen<WeeklyPassChangedSignal>(() => SetActiveAdditionalLives(HasMoreRoom));
        Listen<PerkDeactivatedSignal>(() => SetActiveAdditionalLives(false), PerkType.IncreaseLivesRefillTo8);
    }

    protected override void OnStart() => SetActiveAdditionalLives(HasMoreRoom);
}
