using Nelvora.Core.Foundation;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Settings;

public partial class SettingsPopUpBase
{
    private const float HeightWithoutSignIn = 1420;

    private readonly SceneObject vibrationSection, notificationsSection;
    private readonly SwitchButtonController notificationsButton;
    private readonly LocalizedText _language, _profile;
    private readonly AuthPanelView _signIn;
    private readonly PlayerIdDisplayer playerIdDisplayer;

    protected SettingsPopUpBase()
    {
        var id = Label("", SmallInk, 820);
        playerIdDisplayer = id.SceneObject.Add(new PlayerIdDisplayer(id));
        var profile = Button("", OpenCredentialsPopup, Orange, 820, 120);
        _profile = profile.SceneObject.GetInChildren<LocalizedText>(includeInactive: true)!;
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Settings", HeightWithoutSignIn, OnExitButtonDown,
                Column(18,
                    SettingRow("music", "Music", musicButton),
                    SettingRow("sound", "Sound", soundButton),
                    vibrationSection = SettingRow("vibration", "Vibration", vibrationButton),
                    notificationsSection = SettingRow("bell", "Reminders", notificationsButton = new("notifications", OnNotificationsButtonDown)),
                    Card(Cream, 820, 142,
                        IconButton("back", () => ChooseLanguage(-1), Blue, 100).Left(30),
                        _language = Label("", LargeInk, 500).At(0, 0),
                        IconButton("next", () => ChooseLanguage(1), Blue, 100).Right(30))).Top(100),
                (_signIn = new AuthPanelView()).Top(750),
                profile.Bottom(534),
                Row(24, Button("Support", OnSupportButtonDown, Blue, 398, 120), Button("Delete account", OnDeleteAccountButtonDown, Grey, 398, 120)).Bottom(390),
                Row(24, Button("Terms", OnTermsAndConditionsButtonDown, Violet, 398, 120), Button("Privacy", OnPrivacyPolicyButtonDown, Violet, 398, 120)).Bottom(246),
                Pressable(Group(820, 70, id.At(0, 0)), "player id", playerIdDisplayer.OnTextButtonDown).Bottom(120),
                Version().Bottom(70)))
            .With(this);
    }

    private static LocalizedText Version()
    {
        var version = Label("", SmallInk, 820);
        version.SetNonLocalizedText($"Version {EngineApplication.Version}");
        return version;
    }
}

public sealed class SettingsPopUpLifeSystem : SettingsPopUpBase, IClosedByBackKey
{
    public const string ScreenName = "SettingsPopUpLifeSystem";

    [Template(ScreenName)]
    public SettingsPopUpLifeSystem() { }

    public override string GetName() => ScreenName;
}
