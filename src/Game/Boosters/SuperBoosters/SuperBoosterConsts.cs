namespace Modules.SuperBooster;

/// <summary>Names that are stored and sent.</summary>
public static class SuperBoosterConsts
{
    public const string SuperChameleon = "superChameleon";
    public const string FeaturePopupShownKey = "FeaturePopupShown";

    /// <summary>Set while the lobby has yet to tell that it works now.</summary>
    public const string CanFeatureActivePopupShowKey = "FeatureActivePopupShow";
    public const string SuperBoosterBadge = "SuperBoosterBadge";
    public const string InLevelRecoveryDomain = "SuperBooster";
}
