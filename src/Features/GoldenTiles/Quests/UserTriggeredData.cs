using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.Gift.Scripts;

namespace Modules.GoldenTileQuest.Scripts;

public sealed class GoldenTileQuestStep
{
    public int tileType, targetGoldenTileCount;
    public List<GiftData> gifts = [];

    /// <summary>A booster that the player doesn't know yet is given in coins.</summary>
    public GiftData? GetGiftData() => gifts is [var first, ..] ? GiftManager.ConvertGiftDataToLockedBoosterGiftData(first) : null;
}

/// <summary>A quest without a calendar: it begins when the player comes to it. Only used if <c>gaeKind</c> is 1.</summary>
public sealed class GoldenTileQuestConfigDataModel : DataModel
{
    public bool enabled;
    public int firstLevelToShow, goldMeltingStep = 4, targetQuestDurationAsDays = 3;
    public List<GoldenTileQuestStep> goldenTileQuestSteps = [];
    public bool shouldMeltGoldenTileIfClickedTileIsGolden = true;
    public int levelFrequency = 5;
}

[LoadedAtStart(25), Configured("GoldenTileQuestConfigData")]
public sealed class GoldenTileQuestConfigData : ConfigurationData<GoldenTileQuestConfigDataModel, GoldenTileQuestConfigData>;

public sealed class GoldenTileQuestDataModel : DataModel
{
    public bool started;
    public int currentStreak;

    /// <summary>In UTC.</summary>
    public DateTime questStartedDateTime;
    public int rewardedCount, goldenTileQueue, goldenTile, totalCollectedGoldenTileCountInEvent;
}

[LoadedAtStart(26)]
public sealed class GoldenTileQuestData : BaseData<GoldenTileQuestDataModel, GoldenTileQuestData>, RemoteDataParser;

public sealed class GoldenTileQuestConfigDataSaveLoad : HolderSaveLoad<GoldenTileQuestConfigDataModel, GoldenTileQuestConfigData>;
public sealed class GoldenTileQuestDataSaveLoad : HolderSaveLoad<GoldenTileQuestDataModel, GoldenTileQuestData>;
