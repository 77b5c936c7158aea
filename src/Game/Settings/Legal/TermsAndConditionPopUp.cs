using Logger.Services;
using Modules.UI.Curtain.Scripts;
using Nelvora.Core.StartUp;
using Quillfen.Nelvora.Configuration;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.LegalPermissions.Scripts.TermsAndConditions;

/// <summary>The wording for one country.</summary>
public sealed record CountryTermsAndConditions(string countryCode, TermsAndConditionPopUpView view);

/// <summary>Shows the terms that the player has to accept, in the wording for the player's country. It only reports the clicks.</summary>
public sealed class TermsAndConditionPopUp : Component, IClickTarget
{
    private const string Tag = "TermsAndConditions";

    /// <summary>The popup and the name above it stand in the middle together.</summary>
    private const float Down = 100;

    private readonly List<CountryTermsAndConditions> countriesTerms;
    private readonly TermsAndConditionPopUpView defaultTerms;
    private TermsAndConditionPopUpView? _activeTermsAndConditionPopUpView;
    private bool _didOpenUrl;
    private Action? _onPrivacyPolicyClicked, _onTermsAndConditionsClicked, _onReturnedToApp, _onPopUpClose;

    /// <param name="scene">Makes the picture above the text, one for each wording.</param>
    /// <param name="title">The title of all wordings.</param>
    /// <param name="text">The text with the names of the documents.</param>
    /// <param name="countries">The countries in which each document has to be accepted separately.</param>
    /// <param name="textThere">The text for those countries, where the boxes ask the question.</param>
    /// <param name="boxes">The texts of the boxes there.</param>
    public TermsAndConditionPopUp(
        Func<SceneObject> scene, string title, string text, IEnumerable<string> countries, string textThere, params string[] boxes)
    {
        defaultTerms = new TermsAndConditionPopUpView(scene(), title, text, OnConfirmButtonDown);
        countriesTerms =
            [.. countries.Select(country => new CountryTermsAndConditions(country, new(scene(), title, textThere, OnConfirmButtonDown, boxes)))];
        // Hides the loading panel, whose name of the game would look out from behind the popup.
        var sky = Group(0, 0, Beams()).Fill();
        sky.Add(new Image { Sprite = CurtainArt.Day });
        var wordings = Group(0, 0, Shade(), sky, defaultTerms.Whole.At(0, -Down)).Fill();
        foreach (var (_, view) in countriesTerms)
            wordings.Add(view.Whole.At(0, -Down).Off());
        wordings.Off().With(this);
    }

    public void Show(string countryCode, Action onAccepted, Action onPrivacyPolicyClicked, Action onTermsAndConditionsClicked, Action onReturnedToApp)
    {
        _onPopUpClose = onAccepted;
        _onPrivacyPolicyClicked = onPrivacyPolicyClicked;
        _onTermsAndConditionsClicked = onTermsAndConditionsClicked;
        _onReturnedToApp = onReturnedToApp;
        SceneObject.Active = true;
        ActiveViewAccordingToCountryCode(countryCode);
    }

    public void OnConfirmButtonDown()
    {
        SceneObject.Active = false;
        _onPopUpClose?.Invoke();
    }

    public void OnPrivacyPolicyClicked() => OnLinkClicked(_onPrivacyPolicyClicked);
    public void OnTermsAndConditionsClicked() => OnLinkClicked(_onTermsAndConditionsClicked);

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_activeTermsAndConditionPopUpView?.TermsAndConditionText is not { } text)
            return;
        var place = text.Transform.ToLocal(GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(pointer.Position));
        if (text.LinkAt(new(place.X, place.Y)) is not { } link)
            return;
        CoreLogger.Log("Click landed on: " + link, Tag);
        if (link == TermsAndConditionPopUpView.TermsLink)
            OnTermsAndConditionsClicked();
        else if (link == TermsAndConditionPopUpView.PrivacyLink)
            OnPrivacyPolicyClicked();
    }

    protected override void OnWake()
    {
        GameHost.Current.PauseChanged += OnPause;
        GameHost.Current.FocusChanged += OnFocus;
    }

    protected override void OnDestroy()
    {
        GameHost.Current.PauseChanged -= OnPause;
        GameHost.Current.FocusChanged -= OnFocus;
    }

    private void OnLinkClicked(Action? tell)
    {
        _didOpenUrl = true;
        tell?.Invoke();
    }

    private void OnPause(bool isPaused) => OnFocus(!isPaused);

    /// <summary>On a desktop the browser takes the focus, but the game isn't paused.</summary>
    private void OnFocus(bool hasFocus)
    {
        if (!hasFocus || !_didOpenUrl)
            return;
        _didOpenUrl = false;
        _onReturnedToApp?.Invoke();
    }

    private void ActiveViewAccordingToCountryCode(string countryCode)
    {
        if (NelvoApplication.RootContext?.Container.TryResolve<ConfigurationService>()?.ClientConfigData?.IgnoreCountryCodeInTerms == true)
            countryCode = "";
        _activeTermsAndConditionPopUpView = null;
        CoreLogger.Log("Activate terms and conditions for countryCode: " + countryCode, Tag);
        foreach (var (country, view) in countriesTerms)
        {
            var isMeant = country.Equals(countryCode, StringComparison.OrdinalIgnoreCase);
            if (isMeant && _activeTermsAndConditionPopUpView != null)
                CoreLogger.LogError("Multiple terms and conditions view for the same country code: " + countryCode, Tag);
            view.SceneObject.Active = isMeant && _activeTermsAndConditionPopUpView == null;
            if (view.SceneObject.Active)
                _activeTermsAndConditionPopUpView = view;
        }
        defaultTerms.SceneObject.Active = _activeTermsAndConditionPopUpView == null;
        _activeTermsAndConditionPopUpView ??= defaultTerms;
    }
}
