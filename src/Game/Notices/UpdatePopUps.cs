/*
 * Builds two notices that lead to the update address, one for a newer version and one for a level
 * that this version is too old for. Both receive the container through Construct, which must run
 * before the update button is pressed. Each press creates an UpdateCommand and executes it, and
 * the popup stays open. The level popup also reports its opening, presses and closing to
 * GameStatsManager.
 */
using Analytics.GameStats;
using Nelvora.Engine.Views;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Popups.Updates;

/// <summary>Tells that there is a newer version of the game. It stays open: the player may come back from the store.</summary>
public sealed class UpdatePopUp : PopUp
{
    public const string ScreenName = "UpdatePopUp";

    private Container _container = null!;

    [Template(ScreenName)]
    public UpdatePopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("UPDATE_AVAILABLE_HEADER_TEXT", OnCloseButtonDown, [Waving("frog", x: -110), Beside("rocket")],
                Label("UPDATE_AVAILABLE_TEXT", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                Button("UPDATE_BUTTON", OnClick).Bottom(NoticeButton)))
            .With(this);

    [Inject]
    public void Construct(Container container) => _container = container;

    public override string GetName() => ScreenName;

    /// <summary>
    /// UpdateCommand copies the address from the model when it is constructed. Creating it at the
    /// press therefore picks up an address that arrived after the popup was built.
    /// </summary>
    public void OnClick() => _container.Create<UpdateCommand>().Execute();
    public void OnCloseButtonDown() => Close();
}

/// <summary>Tells that this version of the game is too old for the next level.</summary>
public sealed class LevelUpdatePopup : PopUp
{
    public const string ScreenName = "LevelUpdatePopup";

    private Container _container = null!;

    /// <summary>
    /// The shade is pressable here, so a press on it runs the same handler as the notice's close
    /// action and is reported alike.
    /// </summary>
    [Template(ScreenName)]
    public LevelUpdatePopup() =>
        Screen(
            Pressable((BackGroundImage = Shade()).SceneObject, "background", OnCloseButtonClick).SceneObject,
            PopUpContainer = Notice("level_compatibility_popup_header", OnCloseButtonClick, [Waving("frog", x: -110), Beside("rocket")],
                Label("level_compatibility_popup_explanation", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                Button("level_compatibility_popup_button_text", OnUpdateButtonClick).Bottom(NoticeButton)))
            .With(this);

    [Inject]
    public void Construct(Container container) => _container = container;

    public override string GetName() => ScreenName;

    /// <summary>
    /// The message goes to the statistics only; the text on the popup does not depend on it.
    /// </summary>
    public void Initialize(string errorMessage) => GameStatsManager.LevelCompatibilityPopup("opened", errorMessage);

    public void OnUpdateButtonClick()
    {
        _container.Create<UpdateCommand>().Execute();
        GameStatsManager.LevelCompatibilityPopup("button_clicked");
    }

    public void OnCloseButtonClick()
    {
        GameStatsManager.LevelCompatibilityPopup("closed");
        Close();
    }
}
