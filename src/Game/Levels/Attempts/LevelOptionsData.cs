namespace Data.DataBaseNS;

/// <summary>Choices about levels, and how often the player has tried the present one.</summary>
public sealed class LevelOptionsModel : DataModel
{
    public int BoardSettingsId = 1;
    public bool IsRandomLevels = true;

    /// <summary>From an older format. Moved to <see cref="attemptNumber"/> once, and then null.</summary>
    public int[]? levelTryCounts;
    public int attemptNumber, previousLevelAttemptNumber, dlbAttemptNumber;
}

[LoadedAtStart(3, ConvertsOldData = true)]
public sealed class LevelOptionsData : BaseData<LevelOptionsModel, LevelOptionsData>
{
    public static int BoardSettingsId { get => Instance.model.BoardSettingsId; set => Set(ref Instance.model.BoardSettingsId, value); }

    [Configured] public static bool IsRandomLevels { get => Instance.model.IsRandomLevels; set => Set(ref Instance.model.IsRandomLevels, value); }
}

public sealed class LevelOptionsDataSaveLoad : HolderSaveLoad<LevelOptionsModel, LevelOptionsData>;
