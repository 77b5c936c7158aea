using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using FeatureToggles.Runtime;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Configuration;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

public sealed class DailyPuzzleFtueDataModel : DataModel
{
    public bool DailyPuzzleFTUEShown;
    [RemoteDataIgnore] public int DailyPuzzleUnlockLevel;
}

/// <summary>The level that unlocks the daily puzzle, and whether the player has seen its tutorial.</summary>
[LoadedAtStart(103)]
public sealed class DailyPuzzleFtueData
    : BaseData<DailyPuzzleFtueDataModel, DailyPuzzleFtueData>, IDailyPuzzleFtueDataProvider, IStatReporter, IConfigurationHolder
{
    public bool HasFtueBeenShown => model.DailyPuzzleFTUEShown;
    public int DailyPuzzleUnlockLevel => model.DailyPuzzleUnlockLevel;

    public bool IsDailyPuzzleUnlocked() => PlayerData.Progress + 1 >= DailyPuzzleUnlockLevel;
    public void MarkFtueAsShown() => Set(ref model.DailyPuzzleFTUEShown, true);
    public void AddStat(Dictionary<string, object> parameters) => parameters.Add("dailyPuzzleFTUEShown", model.DailyPuzzleFTUEShown);

    /// <summary>Also takes the settings that ship with the game, for players who have never been online.</summary>
    [Configured("dailyPuzzleSettings")]
    public static void InitializeSettingConfig(DailyPuzzleSettings settings) =>
        Set(ref Instance.model.DailyPuzzleUnlockLevel, settings.DailyQuestUnlockLevel);

    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults)
    {
        if (config.DailyPuzzleSettings is { } settings)
            InitializeSettingConfig(settings);
    }
}
