/*
 * Builds the lobby settings in code and moves between their four pages: the main list, languages,
 * account and legal. The constructor makes all of them at once inside one container. ShowPage then
 * leaves one page active, sets the title to match, and calls FitHeight, which sizes the panel by
 * asking which page is active. The plain lobby popup, SettingsPopUpLifeSystem, adds only its name
 * and a constructor for one more row.
 */
using Nelvora.Core.Foundation;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.Localization;
using UI.ScreenNS.SettingsNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS;

public partial class SettingsPopUpBase
{
    /// <summary>
    /// Room kept above and below a page in the panel. The lower part holds the player id and the
    /// version, placed 75 and 52 from the bottom.
    /// </summary>
    private const float AboveList = 120, BelowList = 190, LanguageRow = 112;

    private readonly PlayerStage _player = new();
    private readonly SceneObject _main, _languages, _account, _legal, _back, notificationsSection, privacyPreferences;
    private readonly SwitchButtonController notificationsButton;
    private readonly LocalizedText _title, _language, _playerName;
    private readonly Button privacyPreferencesButton;
    private readonly SocialUIController socialUiController;
    private readonly PlayerIdDisplayer playerIdDisplayer = new(QuietInk.At(38), 820);

    /// <param name="hasAccount">False if another menu has the account page, so that it isn't there twice.</param>
    /// <param name="more">Rows of a kind of settings of its own.</param>
    protected SettingsPopUpBase(bool hasAccount = true, params ReadOnlySpan<SceneObject> more)
    {
        notificationsButton = new("notifications switch", OnNotificationsButtonDown);
        // FitHeight is handed over as a callback, because the height of the account page comes
        // from this controller and the panel must follow it.
        socialUiController = new SocialUIController(OpenCredentialsPopup, FitHeight);
        _language = Label("", QuietInk, 340, align: 1);
        _playerName = Nickname(QuietInk, 340, align: 1);
        privacyPreferences = SettingRow("shield", "Your data", Onwards(), () => OnPrivacyPreferencesButtonDown().Forget());
        // The row must carry a Button on its own object: Activate and the privacy handler set
        // Interactable on it without a null check.
        privacyPreferencesButton = privacyPreferences.Get<Button>()!;
        // With hasAccount false the spread adds nothing, so the Account row is missing while its
        // page is still built below. Rows from a subclass come after Account and before Help.
        _main = QuietList([
            MusicRow(),
            SoundRow(),
            VibrationRow(),
            notificationsSection = SettingRow("bell", "Reminders", notificationsButton, OnNotificationsButtonDown),
            SettingRow("language", "Language", Onwards(_language), OpenLanguages),
            .. hasAccount ? new[] { SettingRow("user", "Account", Onwards(_playerName), OpenAccount) } : [],
            .. more,
            SettingRow("help", "Help", Onwards(), OnSupportButtonDown),
            SettingRow("legal", "Legal", Onwards(), OpenLegal)]);
        _languages = QuietList([.. LanguageChoice.All.Select(LanguageRowFor)]);
        _account = socialUiController.Whole;
        _legal = QuietList(
            SettingRow("legal", "Terms", Onwards(), OnTermsAndConditionsButtonDown),
            SettingRow("lock", "Privacy", Onwards(), OnPrivacyPolicyButtonDown),
            privacyPreferences,
            SettingRow("bin", "Delete account", Onwards(), OnDeleteAccountButtonDown));
        // The assignments inside this call keep parts that are needed later: ShowPage changes
        // _title, and FitHeight resizes PopUpContainer. The pages overlap in the container until
        // ShowPage picks one.
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(_title = PopupTitle("Settings", Quiet), 1400, OnExitButtonDown,
                _player.SceneObject, _main.Top(AboveList), _languages.Top(AboveList), _account.Top(PlayerStage.Height + 60), _legal.Top(AboveList),
                playerIdDisplayer.Bottom(75),
                Version().Bottom(52)))
            .With(this);
        // In front of the ribbon, like the cross.
        PopUpContainer.Add(_back = IconButton("back", () => ShowPage(_main), Blue, 112).Corner(new(0, 1), -16, -26).SceneObject);
    }

    public void OpenLanguages() => ShowPage(_languages);
    public void OpenAccount() => ShowPage(_account);
    public void OpenLegal() => ShowPage(_legal);

    /// <summary>Returns from a page to the list.</summary>
    void IClosedByBackKey.OnExitButtonDown()
    {
        // On the main list the back key goes through the same virtual method as the cross, so what
        // a subclass adds to closing happens here too.
        if (_main.Active)
            OnExitButtonDown();
        else
            ShowPage(_main);
    }

    /// <summary>The panel is as high as what it shows.</summary>
    private void ShowPage(SceneObject page)
    {
        // Exactly one of these pages stays active. A new page has to be added here, to the choice
        // of title and to FitHeight.
        foreach (var other in (SceneObject[])[_main, _languages, _account, _legal])
            other.Active = other == page;
        _back.Active = page != _main;
        _player.SceneObject.Active = page == _account;
        var title = page == _languages ? "Language" : page == _account ? "Account" : page == _legal ? "Legal" : "Settings";
        // The English title serves both as the key and as the text.
        _title.SetLocalization(title, title);
        // Comes last, since FitHeight reads the Active flags set above.
        FitHeight();
    }

    private void FitHeight()
    {
        // For the account page this falls through to _main, but then the list isn't used, as the
        // next line takes its other branch.
        var list = _languages.Active ? _languages : _legal.Active ? _legal : _main;
        // A list is fitted first and then measured: a fitted height of 1000 gives a bottom of 120
        // + 1000 = 1120 and a panel of 1120 + 190 = 1310. The account page takes its height from
        // the controller instead.
        var bottom = _account.Active ? PlayerStage.Height + 76 + socialUiController.ShownHeight : AboveList + Placing.RectOf(Fit(list)).SizeDelta.Y;
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, bottom + BelowList);
    }

    private SceneObject LanguageRowFor(string code)
    {
        var name = Label("", LargeInk, 700, align: -1);
        name.SetNonLocalizedText(LanguageChoice.NameOf(code));
        var tick = Icon("tick", 66);
        // Set once, when the row is built. It needs no update, because choosing another language
        // restarts the game.
        tick.SceneObject.Active = code == LocalizationManager.CurrentLanguageCode;
        return QuietRow(icon: null, name, Group(70, 70, tick.At(0, 0)), () => ChooseLanguage(code), LanguageRow);
    }

    private static LocalizedText Version()
    {
        var version = Label("", QuietInk.At(34), 820);
        // Version 1.2 with build 34 fills the placeholder with "1.2 (34)".
        version.SetLocalization("VERSION", "Version {0}", $"{EngineApplication.Version} ({EngineApplication.BuildNumber})");
        return version;
    }
}

/// <summary>The settings that the lobby opens without a menu. Only used if <c>new_menu</c> is false.</summary>
public class SettingsPopUpLifeSystem : SettingsPopUpBase
{
    public const string ScreenName = "SettingsPopUpLifeSystem";

    [Template(ScreenName)]
    public SettingsPopUpLifeSystem() { }

    /// <summary>
    /// Lets a subclass add one row of its own to the main list. The row must be ready before this
    /// constructor runs, because the list is built in it.
    /// </summary>
    protected SettingsPopUpLifeSystem(SceneObject more) : base(hasAccount: true, more) { }

    public override string GetName() => ScreenName;
}
