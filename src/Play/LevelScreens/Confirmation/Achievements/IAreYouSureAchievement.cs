using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Something gained in the running level that giving up would lose.</summary>
public interface IAreYouSureAchievement
{
    string Type { get; }
    string SubType { get; }
    int Amount { get; }

    /// <summary>True if it is at stake now.</summary>
    bool ShouldDisplay();
    IAsset ContentAsset { get; }

    /// <summary>The loaded asset: a pattern for its picture in the popup.</summary>
    SceneObject? ContentPrefab { get; set; }
    IAreYouSureContentItemData ContentData { get; }
}

/// <summary>How the text describes the pictured loss.</summary>
public enum AreYouSureLoss
{
    /// <summary>The picture needs no words, or only shows what a win would bring.</summary>
    Unnamed,

    /// <summary>Wins in a row, as the lobby counts them. Boosters that they have brought are things.</summary>
    Streak,
    Things,
}

/// <summary>The content of the picture.</summary>
public interface IAreYouSureContentItemData
{
    AreYouSureLoss Loss => AreYouSureLoss.Things;
}

public sealed record GoldenTilesAreYouSureContentItemData(int Amount) : IAreYouSureContentItemData
{
    public AreYouSureLoss Loss { get; init; } = AreYouSureLoss.Things;
}

public sealed record LevelWinStreakAreYouSureContentItemData(int InitialProgress) : IAreYouSureContentItemData;

public interface IAreYouSureContentItemView
{
    void Init(IAreYouSureContentItemData itemData);
}
