/*
 * Shows the legal popups one after another until the terms service reports that nothing is due.
 * Process fetches the services and calls Execute, which looks up the popup for the due type, shows
 * it and waits until OnAccepted clears _isPopupOpen. The popup's other callbacks open the two
 * documents and report the player's return. Execute relies on the services that Process has set.
 */
using Logger.Services;
using Modules.Core.Scripts.Stats;
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Login;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.LegalPermissions.Scripts.AllowToTrack;

/// <summary>The popup that serves one kind of question.</summary>
public sealed record PermissionPopUpType(LegalPermissionDisplayType type, TermsAndConditionPopUp popup);

/// <summary>Asks new players to agree to the terms, and all others when these have changed. The start waits for the answer.</summary>
public sealed class LegalPermissionManager : Component
{
    private const string Tag = "TermsAndConditions";
    private const string AgreeToTerms = "I agree to the Terms of Service.", AgreeToPrivacy = "I agree to the Privacy Policy.";

    /// <summary>Countries in which each document must be accepted separately.</summary>
    private static readonly string[] CountriesWithBoxes = ["BR", "KR"];

    private readonly List<PermissionPopUpType> popUpTypes;
    private ITermsAndConditionsService _termsAndConditionsService = null!;
    private AppCycleAnalyticsService _analytics = null!;
    private MarketingAnalyticsService _marketing = null!;
    /// <summary>
    /// The kind of question now due. IsSomethingDue rewrites it, and OnAccepted reads it to say
    /// what was accepted.
    /// </summary>
    private LegalPermissionDisplayType _legalPermissionDisplayType;
    /// <summary>
    /// The first tells which of the two pages was opened last; the second keeps Execute waiting
    /// while it is true.
    /// </summary>
    private bool _termsAndConditionsUrlOpened, _isPopupOpen;
    private string _countryCode = "";

    /// <summary>
    /// For the countries with boxes, new players have a text of their own and two statements; a
    /// changed document keeps its text and has one.
    /// </summary>
    [Template("LegalPermissionManager")]
    public LegalPermissionManager()
        : this(
            new(
                LegalPermissionDisplayType.NewUser,
                new(
                    TermsAndConditionPopUpView.Greeting, "Welcome!", "TERMS_FOR_NEW_PLAYERS",
                    CountriesWithBoxes, "TERMS_FOR_NEW_PLAYERS_WITH_BOXES", AgreeToTerms, AgreeToPrivacy)),
            new(
                LegalPermissionDisplayType.PrivacyPolicyChanged,
                new(
                    TermsAndConditionPopUpView.News, "Privacy Policy", "PRIVACY_POLICY_CHANGED",
                    CountriesWithBoxes, "PRIVACY_POLICY_CHANGED", AgreeToPrivacy)),
            new(
                LegalPermissionDisplayType.TermsAndConditionsChanged,
                new(TermsAndConditionPopUpView.News, "Terms of Service", "TERMS_CHANGED", CountriesWithBoxes, "TERMS_CHANGED", AgreeToTerms)))
    {
    }

    internal LegalPermissionManager(params PermissionPopUpType[] popUps)
    {
        popUpTypes = [.. popUps];
        var all = Screen();
        foreach (var (_, popup) in popUpTypes)
            all.Add(popup.SceneObject);
        all.With(this);
        var canvas = all.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = 305;
    }

    /// <summary>False when it has to be asked again.</summary>
    public Task<bool> Process()
    {
        var container = NelvoApplication.RootContainer;
        _termsAndConditionsService = container.Resolve<ITermsAndConditionsService>();
        _analytics = container.Resolve<AppCycleAnalyticsService>();
        _marketing = container.Resolve<MarketingAnalyticsService>();
        return Execute();
    }

    public async Task<bool> Execute()
    {
        _countryCode = NelvoApplication.RootContainer.Resolve<IUserInfo>().CountryCode;
        if (!IsSomethingDue())
        {
            CoreLogger.Log("User already confirmed Terms of Conditions Popup, skip showing the popup.", Tag);
            return true;
        }
        // Asks again after each answer, since more than one question may be due: if the service
        // reports PrivacyPolicyChanged and then TermsAndConditionsChanged, two popups follow each
        // other.
        do
        {
            CoreLogger.Log(
                $"Showing terms and conditions popup. Country code: '{_countryCode}'. LegalPermissionDisplayType: '{_legalPermissionDisplayType}'",
                Tag);
            // Covers both a missing popup and a destroyed one. Returning false avoids waiting for
            // an answer that cannot come.
            if (GetPopupByType(_legalPermissionDisplayType) is not { IsDestroyed: false } popup)
                return false;
            _analytics.SendPrivacyPolicyPopupOpenedStat(_legalPermissionDisplayType);
            // Set before Show, so that an answer given during that call is not overwritten and the
            // wait below can end.
            _isPopupOpen = true;
            popup.Show(_countryCode, OnAccepted, OnPrivacyPolicyClicked, OnTermsAndConditionsClicked, OnReturnedToApp);
            await Wait.Until(() => !_isPopupOpen);
        }
        while (IsSomethingDue());
        return true;
    }

    /// <summary>
    /// Does more than test: it stores the reported type in the field that the loop and the
    /// callbacks use.
    /// </summary>
    private bool IsSomethingDue() =>
        (_legalPermissionDisplayType = _termsAndConditionsService.GetLegalPermissionDisplayType()) != LegalPermissionDisplayType.NothingChanged;

    private TermsAndConditionPopUp? GetPopupByType(LegalPermissionDisplayType type)
    {
        if (popUpTypes.Find(entry => entry.type == type) is { } meant)
            return meant.popup;
        // The fallback changes the popup but not _legalPermissionDisplayType, so the type that was
        // due is still the one recorded as accepted.
        CoreLogger.LogError($"Cannot find popup type: {type}, fallback to new user", Tag);
        if (popUpTypes.Find(static entry => entry.type == LegalPermissionDisplayType.NewUser) is { } forNewUsers)
            return forNewUsers.popup;
        CoreLogger.LogError("Cannot find new user popup, popup will not display", Tag);
        return null;
    }

    private void OnAccepted()
    {
        // Comes before _isPopupOpen is cleared, because Execute then asks the service what is
        // still due and could show the same question again.
        _termsAndConditionsService.ClaimedTermsAndConditions(_legalPermissionDisplayType);
        _analytics.SendPrivacyPolicyPopupConfirmButtonClickedStat(_legalPermissionDisplayType);
        _marketing.SendConsentToEula();
        _isPopupOpen = false;
        CoreLogger.Log("User accepted Terms of Conditions Popup.", Tag);
    }

    private void OnTermsAndConditionsClicked()
    {
        // Remembered for OnReturnedToApp, which is not told which page the player saw.
        _termsAndConditionsUrlOpened = true;
        _analytics.SendPrivacyPolicyPopupTermsClickedStat();
        GameHost.Current.Part<DeviceServices>().OpenUrl(_termsAndConditionsService.GetLocalizedTermsAndConditionsURL());
    }

    private void OnPrivacyPolicyClicked()
    {
        _termsAndConditionsUrlOpened = false;
        _analytics.SendPrivacyPolicyPopupPpClickedStat();
        GameHost.Current.Part<DeviceServices>().OpenUrl(_termsAndConditionsService.GetLocalizedPrivacyURL());
    }

    /// <summary>
    /// Expects that a link was clicked before: the flag starts as false, which counts as the
    /// privacy policy.
    /// </summary>
    private void OnReturnedToApp()
    {
        if (_termsAndConditionsUrlOpened)
            _analytics.SendTermsAndConditionsUrlOpenedStat(TermsAndConditionsSource.PrivacyPolicyPopup);
        else
            _analytics.SendPrivacyPolicyUrlOpenedStat(TermsAndConditionsSource.PrivacyPolicyPopup);
    }

    [Sample("terms")] public static SceneObject ForNewPlayer() => Sample(LegalPermissionDisplayType.NewUser, "US");
    /// <summary>
    /// BR is one of the countries with boxes; the US used by the other samples is not.
    /// </summary>
    [Sample("termsWithBoxes")] public static SceneObject WithBoxes() => Sample(LegalPermissionDisplayType.NewUser, "BR");
    [Sample("privacyPolicyChanged")]
    public static SceneObject PrivacyPolicyChanged() => Sample(LegalPermissionDisplayType.PrivacyPolicyChanged, "US");

    private static SceneObject Sample(LegalPermissionDisplayType type, string country)
    {
        // Shows the popup directly, without Process or Execute, so the terms and analytics
        // services are not needed. The lookup finds a popup because the default constructor
        // registers the types used by the samples.
        var manager = new LegalPermissionManager();
        manager.GetPopupByType(type)!.Show(country, static () => { }, static () => { }, static () => { }, static () => { });
        return manager.SceneObject;
    }
}
