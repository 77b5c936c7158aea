namespace Data.DataBaseNS;

/// <summary>The first lessons on boosters: whether they are given, and which the player has had.</summary>
public sealed class TutorialDataModel : DataModel
{
    public TutorialBoosterData tutorialBoosterData = new();
    public TutorialBoosterDataConfig tutorialBoosterDataConfig = new();
}

public sealed class TutorialBoosterData
{
    public bool firstSuperUndoOrHintUsed, firstUndoUsed, firstShuffleUsed;
}

public sealed class TutorialBoosterDataConfig
{
    public bool isBoosterTutorialOpen;
}

/// <summary>Settings of the booster tutorials only. TutorialsDataModel stores which other tutorials the player has seen.</summary>
[LoadedAtStart(23)]
public sealed class TutorialData : BaseData<TutorialDataModel, TutorialData>
{
    [Configured]
    public static bool IsBoosterTutorialOpen
    {
        get => TutorialBoosterDataConfig.isBoosterTutorialOpen;
        set => Set(ref TutorialBoosterDataConfig.isBoosterTutorialOpen, value);
    }

    public static TutorialBoosterData TutorialBoosterData
    {
        get => Instance.model.tutorialBoosterData;
        set => Set(ref Instance.model.tutorialBoosterData, value);
    }
    public static TutorialBoosterDataConfig TutorialBoosterDataConfig
    {
        get => Instance.model.tutorialBoosterDataConfig;
        set => Set(ref Instance.model.tutorialBoosterDataConfig, value);
    }
}
