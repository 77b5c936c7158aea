/*
 * Fixes the tag texts in one place, because ErrorReporter sends a tag as subsystem name and
 * category and only puts reports with equal tags into one request.
 */
namespace Nelvora.Game.Analytics.Errors;

/// <summary>The tags by which errors are sorted in the collecting service.</summary>
public static class ErrorTags
{
    /// <summary>
    /// The text is what is sent, and it can differ from the constant's name, as in
    /// "RemoteContentBlocks".
    /// </summary>
    public const string Global = "Global", Analytics = "Analytics", LoadFunnel = "LoadFunnel",
        Network = "Network", RemoteContentBlock = "RemoteContentBlocks";
    public const string JsonConvert = "JsonConvert", Storage = "Storage",
        Localization = "Localization", DLB = "DLB", Rewards = "Rewards", Prebooster = "Prebooster";
    public const string Tutorial = "Tutorial", Engine = "Engine", PromotionLiveOp = "PromotionLiveOp",
        LevelWinStreak = "LevelWinStreak", Superbooster = "Superbooster";
    public const string NativeSharing = "NativeSharing", TilePrioritization = "TilePrioritization", InviteFriends = "InviteFriends";
}
