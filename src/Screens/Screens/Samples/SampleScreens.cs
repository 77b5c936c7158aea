/*
 * Small screens and popups with which ScreensTour exercises the screen manager and the popup
 * service. The registry there refers to them by the names in their Template attributes, while
 * GetName returns the name under which the game's registry knows the screen. Both names have to
 * agree with the entries in ScreensTour.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Samples;

internal sealed class SampleScreen(string name) : Screen
{
    public override string GetName() => name;

    [Template("SampleScreen")] public static SceneObject Play() => Build("PlayScreen", DaySky());
    [Template("SampleOtherScreen")] public static SceneObject Win() => Build("WinScreen", NightSky());

    /// <summary>
    /// The second flag is true just for WinScreen, so the panel's settings differ between the two
    /// screens. The order 0 doesn't reach the panel, as ShowPanel first sets it to the canvas order
    /// plus 1.
    /// </summary>
    protected override void OnWake() =>
        currencyPanelVisibilitySO = new CurrencyPanelVisibilitySO(new CurrencyPanelVisibility(
            showCoin: true, name == "WinScreen", showLotus: false, showSettings: true, showTopBadges: false, sortingOrder: 0));

    private static SceneObject Build(string name, SceneObject sky) =>
        Screen(sky, Ribbon(name, 800, Orange).Top(420)).With(new SampleScreen(name));
}

/// <summary>The back key closes it, as it does the settings.</summary>
internal sealed class SamplePopUp : PopUp, IClosedByBackKey
{
    [Template("SamplePopUp")]
    public SamplePopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("By its name", height: 900, OnExitButtonDown,
                Label("The screen manager opens and closes it.", LargeInk, 820, lines: 2).Top(160),
                Button("Close", OnExitButtonDown, Blue, width: 480).Bottom(70)))
            .With(this);

    /// <summary>
    /// Must match the registry entry whose template is SamplePopUp, because loaded screens are
    /// recorded under this name.
    /// </summary>
    public override string GetName() => "SettingsPopUpLifeSystem";
    public void OnExitButtonDown() => Close();
}

internal sealed class SampleAssetPopup : PopupViewBase, IPopupDataInitializable<string>
{
    private readonly SceneObject _panel;
    private readonly LocalizedText _greeting;

    [Template("SampleAssetPopup")]
    public SampleAssetPopup() =>
        Screen(
            _panel = Panel(760, 460,
                _greeting = Label("", LargeInk, 640).Top(90),
                Button("Close", Close, Orange, width: 380, height: 140).Bottom(50)))
            .With(this);

    /// <summary>
    /// The data given to the popup service arrives here: "Hello" becomes "An asset: Hello".
    /// </summary>
    public void Initialize(string data) => _greeting.SetNonLocalizedText($"An asset: {data}");

    /// <summary>
    /// Shifts the panel by its order so that stacked popups stay visible: order 0 stands at (0,
    /// 200), 1 at (50, 110) and 2 at (100, 20).
    /// </summary>
    public override void SetCanvasOrder(int sortingOrder)
    {
        base.SetCanvasOrder(sortingOrder);
        _panel.At(sortingOrder * 50, 200 - sortingOrder * 90);
    }
}
