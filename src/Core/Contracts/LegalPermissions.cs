namespace Modules.LegalPermissions.Scripts.AllowToTrack
{
    /// <summary>Which documents the player must accept before the game goes on.</summary>
    public enum LegalPermissionDisplayType
    {
        NothingChanged = 0,
        NewUser = 1,
        PrivacyPolicyChanged = 2,
        TermsAndConditionsChanged = 3,
    }
}

namespace Modules.LegalPermissions.Scripts.TermsAndConditions
{
    /// <summary>The place from which a legal page was opened.</summary>
    public enum TermsAndConditionsSource
    {
        Unknown = 0,
        PrivacyPolicyPopup = 1,
        SettingsPopup = 2,
        PrivacyPreferencesPopUp = 3,
    }
}
