/*
 * Explains the super booster in a popup with three steps, of which the first names the number of
 * wins needed. The constructor builds the steps with that text still open, and Initialize fills it
 * in from the data, so it has to run before the popup is read. ShowAsync reports the impression,
 * and a tap reports the closing before it closes.
 */
using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

public sealed record SuperBoosterInfoPopupData(int Wins);

/// <summary>Three steps: win, be faster, stay ahead.</summary>
public sealed class SuperBoosterInfoPopup : PopupViewBase, IPopupDataInitializable<SuperBoosterInfoPopupData>
{
    public const string Address = "SuperBoosterInfoPopup";

    private readonly LocalizedText unlockLevelText;

    [Template(Address)]
    public SuperBoosterInfoPopup()
    {
        SceneObject popup, first, second, third;
        Screen(
            Shade(),
            popup = HowItWorks(Meadow(400, HolePicture(270, 92).Bottom(62, 140), Reader("wingedShoe", -130)), OnTapToContinue,
                first = Explanation(Icon("trophy", 170).SceneObject, unlockLevelText = ExplainingWords()),
                second = Explanation("wingedShoe", "Your hole is faster in every level"),
                third = Explanation("heartBroken", "Lose a level, and it has to be won again")))
            .With(this);
        // Pops the frame first and then the steps one after another, so that they are read in
        // order.
        _showScenario = [Pop(popup), Pop(first, 0.2f), Pop(second, 0.2f), Pop(third, 0.2f)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("superBoosterInfo")]
    public static SuperBoosterInfoPopupData Three() => new(3);

    /// <summary>
    /// With Wins at 3, the fallback text reads "Win 3 levels".
    /// </summary>
    public void Initialize(SuperBoosterInfoPopupData data) =>
        unlockLevelText.SetLocalization("qv_superbooster_info_popup_step_1", "Win {0} levels", data.Wins);

    public override Task ShowAsync()
    {
        SignalBus.Get<FeatureInfoPopupImpressionSignal>().Invoke(SuperBoosterConsts.SuperChameleon);
        return base.ShowAsync();
    }

    /// <summary>
    /// Sends the signal only on this path, so a popup that is closed in another way doesn't report
    /// it here.
    /// </summary>
    private void OnTapToContinue()
    {
        SignalBus.Get<FeatureInfoPopupClosedSignal>().Invoke(SuperBoosterConsts.SuperChameleon);
        Close();
    }
}
