/*
 * Decides which legal popup a player needs, by comparing the saved versions with those in the
 * client configuration, and saves what was accepted. The type from GetLegalPermissionDisplayType
 * goes back to ClaimedTermsAndConditions once the player has agreed, and decides which versions
 * are stored. The installer makes one service for the root container and gives it its own save
 * loader.
 */
using Data.DataBaseNS;
using Logger.Services;
using Modules.LegalPermissions.Scripts.AllowToTrack;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.Configuration;

namespace Modules.LegalPermissions.Scripts.TermsAndConditions;

public interface ITermsAndConditionsService
{
    LegalPermissionDisplayType GetLegalPermissionDisplayType();

    /// <summary>The player agreed to what was shown.</summary>
    void ClaimedTermsAndConditions(LegalPermissionDisplayType type);

    /// <summary>Both pages are in the device's language.</summary>
    string GetLocalizedTermsAndConditionsURL();
    string GetLocalizedPrivacyURL();
}

public sealed class TermsAndConditionsService(ISaveLoadData<TermsAndConditionsDataModel> saveLoad, ConfigurationService configuration)
    : ITermsAndConditionsService
{
    private const string Tag = "TermsAndConditions";

    public LegalPermissionDisplayType GetLegalPermissionDisplayType()
    {
        var accepted = saveLoad.Load();
        if (!accepted.thereWasToSAccepted)
            return LegalPermissionDisplayType.NewUser;
        // Without a configuration both versions count as 1, below the starting 2 of the saved
        // ones, so a player who accepted those isn't asked again.
        var (privacyPolicy, terms) = NewVersions(unknown: 1);
        CoreLogger.Log(
            $"Check: last PP={accepted.lastAcceptedPrivacyPolicyVersion}, new PP={privacyPolicy}, "
            + $"last T&C={accepted.lastAcceptedTermsAndConditionsVersion}, new T&C={terms}", Tag);
        // Privacy comes first. With 2 and 2 saved and 3 and 3 new, this gives
        // PrivacyPolicyChanged; once that is claimed, 3 and 2 are saved and the next call gives
        // TermsAndConditionsChanged.
        return privacyPolicy > accepted.lastAcceptedPrivacyPolicyVersion ? LegalPermissionDisplayType.PrivacyPolicyChanged
            : terms > accepted.lastAcceptedTermsAndConditionsVersion ? LegalPermissionDisplayType.TermsAndConditionsChanged
            : LegalPermissionDisplayType.NothingChanged;
    }

    /// <summary>Only accepts the documents that were shown. If both have changed, the player is asked twice.</summary>
    public void ClaimedTermsAndConditions(LegalPermissionDisplayType type)
    {
        var accepted = saveLoad.Load();
        accepted.thereWasToSAccepted = true;
        // Without a configuration 2 is stored, the model's starting value, so a version from 3 on
        // is still asked about later.
        var (privacyPolicy, terms) = NewVersions(unknown: 2);
        if (type is LegalPermissionDisplayType.NewUser or LegalPermissionDisplayType.PrivacyPolicyChanged)
            accepted.lastAcceptedPrivacyPolicyVersion = privacyPolicy;
        if (type is LegalPermissionDisplayType.NewUser or LegalPermissionDisplayType.TermsAndConditionsChanged)
            accepted.lastAcceptedTermsAndConditionsVersion = terms;
        saveLoad.Save(accepted);
    }

    public string GetLocalizedTermsAndConditionsURL() => PageAt("legal/terms.html");
    public string GetLocalizedPrivacyURL() => PageAt("legal/privacy.html");

    private static string PageAt(string path) =>
        WebAddresses.At(WebAddresses.Current.LegalPages, $"{path}?lang={LocalizationUtil.GetLocalizationCodeForSystemLanguage()}");

    /// <summary>
    /// Both numbers come from the same place: the configuration, or the caller's fallback while
    /// there is none.
    /// </summary>
    private (long PrivacyPolicy, long Terms) NewVersions(long unknown) =>
        configuration.ClientConfigData is { } data ? (data.PrivacyPolicyVersion, data.TermsAndConditionVersion) : (unknown, unknown);
}

[RootInstaller]
public sealed class TermsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container
        .BindMethod(static root => new TermsAndConditionsService(new TermsAndConditionsDataSaveLoad(), root.Resolve<ConfigurationService>()))
        .As<ITermsAndConditionsService>().Single();
}
