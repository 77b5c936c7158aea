namespace Modules.SuperBooster;

/// <summary>Names that are stored and sent.</summary>
public static class SuperBoosterConsts
{
    public const string SuperChameleon = "superChameleon";
    public const string FeaturePopupShownKey = "FeaturePopupShown";

    /// <summary>Set until the lobby has announced that the super booster works.</summary>
    public const string CanFeatureActivePopupShowKey = "FeatureActivePopupShow";
    public const string SuperBoosterBadge = "SuperBoosterBadge";
    public const string InLevelRecoveryDomain = "SuperBooster";
}
