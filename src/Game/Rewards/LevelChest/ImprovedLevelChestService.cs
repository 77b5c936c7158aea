using Data;
using Data.DataBaseNS;
using Modules.LevelChest.Scripts.ImprovedLevelChest.Data;
using Modules.NelvoMaster.Scripts.Service;

namespace Nelvora.Game.Streaks;

/// <summary>Chests from a list, whose last ones are repeated. The shipped game uses this service.</summary>
public sealed class ImprovedLevelChestService(
    ISaveLoadData<ImprovedLevelChestDataModel> store, ISaveLoadData<ImprovedLevelChestConfigDataModel> configuration, IPlayerProgress playerProgress)
    : ILevelChestService
{
    private int Progress => playerProgress.GetProgress;
    private List<LevelChestReward> Rewards => configuration.Load().levelChestRewards;

    /// <summary>The first of the chests that repeat at the end of the list. At least the last one does, so that there is always a next one.</summary>
    private int FirstLooping => Math.Clamp(Rewards.Count - configuration.Load().loopingLastChestCount, 0, Rewards.Count - 1);
    private int BaseLevel => LevelBefore(FirstLooping);

    /// <summary>How far the player is in the present round of the repeated chests.</summary>
    private int ReducedLevel => (Progress - Rewards[^1].level) % (Rewards[^1].level - BaseLevel);

    /// <summary>
    /// A chest that the player has reached elsewhere is passed over. The next one is as full as it was there, also if another player plays here now.
    /// </summary>
    public void Initialize()
    {
        var chest = store.Load();
        if (chest.nextReward is not { } next || Progress >= next.level || Progress < chest.previousChestClaimedLevel)
            InitializeForDebugger();
    }

    public (int Current, int Target) GetCurrentProgressRatio()
    {
        var model = store.Load();
        return (Progress - model.previousChestClaimedLevel, model.nextReward!.level - model.previousChestClaimedLevel);
    }

    public List<GiftData>? GetGiftData() => store.Load().nextReward?.gifts;
    public List<GiftData>? GetPromisedGifts() => GetGiftData();

    public void ClaimedLevelChest() => Remember(GetNextReward(), Progress);

    public LevelChestReward GetNextReward()
    {
        if (Progress < Rewards[^1].level)
            return Rewards[NextIndex()];
        var next = Rewards[NextLoopingIndex()];
        return new LevelChestReward { level = Progress + next.level - BaseLevel - ReducedLevel, gifts = next.gifts };
    }

    public int GetPreviousLevelChestClaimLevel() =>
        Progress < Rewards[^1].level ? LevelBefore(NextIndex()) : LevelBefore(NextLoopingIndex()) + Progress - BaseLevel - ReducedLevel;

    /// <summary>Starts anew after the progress was set without winning a level.</summary>
    public void InitializeForDebugger() => Remember(GetNextReward(), GetPreviousLevelChestClaimLevel());

    private int LevelBefore(int chest) => chest == 0 ? 0 : Rewards[chest - 1].level;
    private int NextIndex() => Math.Max(Rewards.FindIndex(reward => Progress < reward.level), 0);

    private int NextLoopingIndex()
    {
        var (reduced, from) = (ReducedLevel, BaseLevel);
        return Math.Max(Rewards.FindIndex(FirstLooping, reward => reduced < reward.level - from), 0);
    }

    private void Remember(LevelChestReward next, int claimedLevel)
    {
        var model = store.Load();
        model.nextReward = next;
        model.previousChestClaimedLevel = claimedLevel;
        store.Save(model);
    }
}
