/*
 * Turns a tap on a link in a text into an opened web page, and sends a report once the player is
 * back. OnPointerClick finds the link, opens its address and sets a flag; the next pause or focus
 * event that puts the game in front clears the flag and reports. OnWake and OnDestroy pair the
 * subscriptions to the host, so a destroyed text no longer listens.
 */
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Nelvora.Engine.Devices;
using Nelvora.Game.Analytics;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.Screens.Widgets;

/// <summary>Opens the links of a text, and reports when the player returns.</summary>
public sealed class LinkPointer(Text text, string _key) : Component, IClickTarget
{
    private bool _isPrivacyPolicyClicked;
    private ITermsAndConditionsService _terms = null!;
    private IAppCycleAnalyticsService _analytics = null!;

    [Inject]
    public void Construct(ITermsAndConditionsService terms, IAppCycleAnalyticsService analytics) => (_terms, _analytics) = (terms, analytics);

    public void OnPointerClick(PointerEvent pointer)
    {
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        var local = text.Transform.ToLocal(renderer.ScreenCamera.ToWorld(pointer.Position));
        if (text.LinkAt(new(local.X, local.Y)) is not { } link)
            return;
        // A link without an address of its own stands for the privacy page.
        var address = link.Length > 0 ? link : _terms.GetLocalizedPrivacyURL();
        // Texts come from outside: they may lead to a page, but start nothing on the device.
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || (page.Scheme != Uri.UriSchemeHttp && page.Scheme != Uri.UriSchemeHttps))
            return;
        GameHost.Current.Part<DeviceServices>().OpenUrl(address);
        // Set after the checks, so a refused address leads to no report.
        _isPrivacyPolicyClicked = true;
    }

    protected override void OnWake()
    {
        text.Value = LocalizationUtil.GetTranslationOrDefault(_key, "");
        text.RaycastTarget = true;
        GameHost.Current.PauseChanged += OnPause;
        GameHost.Current.FocusChanged += OnFocus;
    }

    protected override void OnDestroy()
    {
        GameHost.Current.PauseChanged -= OnPause;
        GameHost.Current.FocusChanged -= OnFocus;
    }

    private void OnPause(bool isPaused) => OnFocus(!isPaused);

    private void OnFocus(bool hasFocus)
    {
        if (!hasFocus || !_isPrivacyPolicyClicked)
            return;
        // Cleared first, as pause and focus may both tell of the same return; the second then
        // finds nothing to report.
        _isPrivacyPolicyClicked = false;
        _analytics.SendPrivacyPolicyUrlOpenedStat(TermsAndConditionsSource.PrivacyPreferencesPopUp);
    }
}
