/*
 * Defines sample templates: two screens, a currency panel, a popup with a name and a popup that
 * takes data. All are put together from SamplePieces and joined to their component by With. The
 * two screens differ only in name and colour, which Build passes to the same class.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby;
using Quillfen.Nelvora.Promotions.Runtime;
using UI.PopUpNs;

namespace Nelvora.Game.Screens.Samples;

internal sealed class SampleScreen(string name, string color) : Screen
{
    public override string GetName() => name;

    [Template("SampleScreen")] public static SceneObject Play() => Build("PlayScreen", "43BE2D");
    [Template("SampleOtherScreen")] public static SceneObject Win() => Build("WinScreen", "7D57EE");

    /// <summary>
    /// Sets the constructor's colour once more, over whatever tinted the image since Build.
    /// </summary>
    protected override void LateStart() => SceneObject.Get<Image>()!.Tint = Color.Hex(color);

    private static SceneObject Build(string name, string color)
    {
        var area = SamplePieces.Layer();
        area.Add(new Image { Tint = Color.Hex(color), RaycastTarget = true });
        return area.Add(SamplePieces.Label(name, 900).Top(500)).With(new SampleScreen(name, color));
    }
}

internal static class SampleCurrencyPanel
{
    [Template("SampleCurrencyPanel")]
    public static SceneObject Create() => SamplePieces.Box(500, 110, "2B2A78", "12,450").Top(40).With(new CurrencyVisualizerContainer());
}

internal sealed class SamplePopUp : PopUp
{
    [Template("SamplePopUp")]
    public SamplePopUp()
    {
        var shade = SamplePieces.Layer();
        BackGroundImage = shade.Add(new Image { RaycastTarget = true });
        PopUpContainer = SamplePieces.Box(900, 700, "FF9F1C", "A popup with a name");
        // The shade is added first, so it lies behind the box. Both inherited fields are filled
        // before the component is attached.
        SamplePieces.Layer().Add(shade).Add(PopUpContainer.At(0, 150)).With(this);
    }

    /// <summary>
    /// Differs from the template's name: the popup is created as SamplePopUp but answers to this
    /// one.
    /// </summary>
    public override string GetName() => "RateUsPopUp";
}

internal sealed class SampleAssetPopup : PopupViewBase, IPopupDataInitializable<string>
{
    /// <summary>
    /// The empty text leaves the box without a label; Initialize adds the one that shows the data.
    /// </summary>
    private readonly SceneObject _panel = SamplePieces.Box(760, 420, "EC3B3B", "");

    [Template("SampleAssetPopup")]
    public SampleAssetPopup()
    {
        _panel.Add(SamplePieces.Key("Close", Close).Bottom(40));
        var area = SamplePieces.Layer();
        area.Add(canvas = new Canvas());
        area.Add(_panel).With(this);
    }

    /// <summary>
    /// Meant to be called once per popup, since each call adds a label.
    /// </summary>
    public void Initialize(string data) => _panel.Add(SamplePieces.Label($"An asset: {data}", 700).Top(80));

    public override void SetCanvasOrder(int sortingOrder)
    {
        base.SetCanvasOrder(sortingOrder);
        // Makes the order visible as an offset: order 0 lies at (0, 200), order 1 at (40, 140),
        // order 2 at (80, 80), so stacked popups don't hide each other.
        _panel.At(sortingOrder * 40, 200 - sortingOrder * 60);
    }
}
