/*
 * Looks up a level's difficulty by the number of levels won, in one pair of lists for regular
 * levels and another for players who have joined NelvoMaster. Both lookups go through Find, which
 * works on sets built from the configuration at first use. The enabled switch and the coin gifts
 * are read from the configuration at each call instead, so they can change while the sets stay the
 * same.
 */
using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Masters;

namespace Levels.Difficulty;

/// <summary>How hard the next level is, and the coins for hard ones.</summary>
public interface ILevelDifficultyService
{
    LevelDifficulty GetLevelDifficultyForProgress();

    /// <summary>The difficulty of the level that was just won.</summary>
    LevelDifficulty GetLevelDifficultyForProgressForLevelWin();
    int GetHardLevelRewardAmount();
    int GetSuperHardLevelRewardAmount();

    /// <summary>Not used: the settings of the hole game define the prize of a win.</summary>
    int GetRewardForLevel();
    void SetINelvoMasterProgress(INelvoMasterProgressService nelvoMasterProgressService);
}

public interface ILevelDifficultyDataService
{
    LevelDifficulty GetLevelDifficultyForProgress();
}

/// <summary>The lists are read once: a newer configuration counts from the next start.</summary>
public sealed class LevelDifficultyService(
    INelvoMasterProgressService nelvoMasterProgressService, IHoleGameConfigService holeGameConfigService,
    ILevelRecoveryModeStateProvider recoveryModeStateProvider, IPlayerProgress playerProgress) : ILevelDifficultyService, ILevelDifficultyDataService
{
    /// <summary>
    /// Starts with the injected service, but SetINelvoMasterProgress can replace it, so read this
    /// field and not the constructor's parameter.
    /// </summary>
    private INelvoMasterProgressService _masters = nelvoMasterProgressService;
    private CachedLevelList? _cachedLevels;

    private static LevelDifficultyConfigDataModel Config => LevelDifficultyConfigData.Instance.model;
    private CachedLevelList Levels => _cachedLevels ??= new CachedLevelList(Config);

    public void SetINelvoMasterProgress(INelvoMasterProgressService nelvoMasterProgressService) => _masters = nelvoMasterProgressService;

    /// <summary>
    /// Progress counts the levels already won, so it is itself the key of the level ahead: with 12
    /// won, the lists are searched for 12.
    /// </summary>
    public LevelDifficulty GetLevelDifficultyForProgress() =>
        !Config.enabled ? LevelDifficulty.Normal
        : _masters.HasJoined() ? Find(Levels.HardNelvoMaster, Levels.SuperHardNelvoMaster, _masters.GetProgress())
        : Find(Levels.Hard, Levels.SuperHard, playerProgress.GetProgress);

    /// <summary>
    /// The win has already been counted here, so the level just played is one back: progress 12
    /// looks up 11. Max keeps a progress of 0 from becoming -1. Joined players, and those finishing
    /// a snapshot from an expired EGT, get EGT without any lookup.
    /// </summary>
    public LevelDifficulty GetLevelDifficultyForProgressForLevelWin() =>
        !Config.enabled ? LevelDifficulty.Normal
        : _masters.HasJoined() || recoveryModeStateProvider.IsSnapshotFromExpiredEgt ? LevelDifficulty.EGT
        : Find(Levels.Hard, Levels.SuperHard, Math.Max(playerProgress.GetProgress - 1, 0));

    public int GetHardLevelRewardAmount() => Config.hardCoinGift;
    public int GetSuperHardLevelRewardAmount() => Config.superHardCoinGift;
    public int GetRewardForLevel() => holeGameConfigService.GetLevelCoins(GetLevelDifficultyForProgress());

    /// <summary>
    /// A number that is in both lists counts as Hard, since that set is asked first.
    /// </summary>
    private static LevelDifficulty Find(HashSet<int> hard, HashSet<int> superHard, int progress) =>
        hard.Contains(progress) ? LevelDifficulty.Hard : superHard.Contains(progress) ? LevelDifficulty.SuperHard : LevelDifficulty.Normal;

    private sealed class CachedLevelList(LevelDifficultyConfigDataModel config)
    {
        public readonly HashSet<int> Hard = [.. config.hardProgressList], SuperHard = [.. config.superHardProgressList],
            HardNelvoMaster = [.. config.hardNelvoMasterProgressList], SuperHardNelvoMaster = [.. config.superHardNelvoMasterProgressList];
    }
}
