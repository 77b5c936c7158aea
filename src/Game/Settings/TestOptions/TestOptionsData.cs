/*
 * Holds a developer's choices for playing a chosen board, saved as a model with its own starting
 * values. ConvertOldDataIfExist fills that model from the legacy key-value store and saves it.
 */
namespace Data.DataBaseNS;

/// <summary>Lets a developer play one board, whatever the player's level is.</summary>
public sealed class TestOptionsModel : DataModel
{
    public bool IsTest, IsDebug, IsMarketing;
    public int TestBoardId = 100;
    public int[] TestBoardIds = [0, 0];
    public int TestDifficulty = 10, TestThemeId, UniqueTileCount = 6;

    /// <summary>In seconds.</summary>
    public int TestDuration = 9000;
    public int DailyTestThemeId;
    public bool IsLuckyTilesMerged, IsSplitLevel, IsSpinLuckyTiles, TilesWithFrame, MatchAllSameTiles, ShouldShowRewarded = true;
}

[LoadedAtStart(8, ConvertsOldData = true)]
public sealed class TestOptionsData : BaseData<TestOptionsModel, TestOptionsData>
{
    private const int OldTileCount = 12;

    [Configured]
    public static bool IsLuckyTilesMerged { get => Instance.model.IsLuckyTilesMerged; set => Set(ref Instance.model.IsLuckyTilesMerged, value); }

    public override void ConvertOldDataIfExist()
    {
        model.IsTest = LegacyKeyValueStore.GetBool("isTest", false);
        // The old store isn't asked for this one: debugging is off after a conversion.
        model.IsDebug = false;
        model.IsMarketing = LegacyKeyValueStore.GetBool("IsMarketing", false);
        // The model's present value is the fallback, so a missing key changes nothing and a new
        // model keeps board 100.
        model.TestBoardId = LegacyKeyValueStore.GetInt("testBoardId", model.TestBoardId);
        model.TestDifficulty = LegacyKeyValueStore.GetInt("testDifficulty", model.TestDifficulty);
        model.TestThemeId = LegacyKeyValueStore.GetInt("TestThemeId", model.TestThemeId);
        // Here the fallback is 12 and not the model's 6, so converted data without this key
        // differs from a new model.
        model.UniqueTileCount = LegacyKeyValueStore.GetInt("UniqueTileCount", OldTileCount);
        SaveData();
    }
}
