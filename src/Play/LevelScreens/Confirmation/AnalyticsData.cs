/*
 * Holds the data that travels with the question's signals to the analytics: what one step was
 * about, what reviving costs and brings, and which offer the banner showed. The service that
 * reports it reads these values and turns some of them into other forms.
 */
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>The subject of one step of the question whether to give up.</summary>
public enum AreYouSureContentType
{
    /// <summary>
    /// The numbers are written out and leave a gap before 15, so a new subject should get an unused
    /// number rather than move the others.
    /// </summary>
    HoleBomb = 0,
    OutOfTime = 1,
    HoleBombLoseLife = 2,
    HoleBombReviveReward = 3,
    OutOfTimeLoseLife = 4,
    HoleBombAchievement = 5,
    OutOfTimeAchievement = 6,
    DailyPuzzleLoseLife = 7,
    QuitAchievement = 8,
    QuitLoseLife = 9,
    QuitGeneral = 10,
    QuitDailyPuzzle = 11,
    HoleBombFree = 15,
    Dynamite = 16,
}

/// <summary>What reports say about one such question.</summary>
public sealed class AreYouSureAnalyticsDataWrapper
{
    /// <summary>
    /// Zero means that there is no price, and is reported as null.
    /// </summary>
    public int ReviveCost { get; set; }
    public int ReviveSeconds { get; set; }
    public string? Achievements { get; set; }
    public AreYouSureReason Reason { get; set; }
    /// <summary>
    /// Counts from zero; reports add one.
    /// </summary>
    public int CurrentAttemptsAmount { get; set; }
    public AreYouSureContentType ContentType { get; set; }
    public GenericRewardsData? AvailableReviveRewards { get; set; }
    public string? PlayOnSource { get; set; }

    /// <summary>
    /// MemberwiseClone copies the plain values and shares references, so the rewards get a wrapper
    /// of their own afterwards.
    /// </summary>
    public AreYouSureAnalyticsDataWrapper Clone()
    {
        var copy = (AreYouSureAnalyticsDataWrapper)MemberwiseClone();
        // A wrapper without a list of rewards becomes null in the copy.
        copy.AvailableReviveRewards = AvailableReviveRewards?.Rewards is { } rewards ? new GenericRewardsData(rewards) : null;
        return copy;
    }
}

/// <summary>The offer on the banner, for reports.</summary>
public sealed class AreYouSureBundleAnalyticsData
{
    public string? OfferToggle { get; set; }
    public string? ProductID { get; set; }
    public string? ProductName { get; set; }
    public float Price { get; set; }
    public float PricePointUSD { get; set; }
    public string? Currency { get; set; }
    public string? Source { get; set; }
    public string? SKU { get; set; }
    public List<global::Data.GiftData>? GiftData { get; set; }
}
