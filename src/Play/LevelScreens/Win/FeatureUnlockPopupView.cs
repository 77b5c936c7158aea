using Levels;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Presents what the player has just unlocked.</summary>
public sealed class FeatureUnlockPopupView : PopupViewBase, IPopupDataInitializable<WinScreenFeatureProgressData>
{
    private const float PictureSize = 330;

    private readonly LocalizedText titleText, headerText, explanationText;
    private readonly SceneObject featureImageHolder;

    [Template("FeatureUnlockPopup")]
    public FeatureUnlockPopupView()
    {
        SceneObject popup;
        Screen(
            Shade(),
            popup = Popup("New!", 1230, Close,
                Header(560, Glow(720).At(0, -20), Twinkles(840, 400), featureImageHolder = Group(0, 0).At(0, -20)),
                titleText = Label("", Ink, 820).Top(600),
                headerText = Label("", LargeInk.At(72), 820).Top(656),
                explanationText = Label("", LargeInk.At(52), 840, lines: 2).Top(772),
                Button("OK", Close).Bottom(64)))
            .With(this);
        (_showScenario, _hideScenario) = ([Sound(Presentation.Sounds.SoundFxType.GiftSound), Pop(popup)], [Fade(popup, 0, 0.15f)]);
    }

    [Sample("featureUnlock")]
    public static WinScreenFeatureProgressData Magnet() =>
        new(2, 2, "magnet", 2, "sizeincrease", "compass", new FeatureUnlockDataAsset().GetFeatureTypeToViewData("magnet"), null, null);

    [Sample("newPlace")]
    public static WinScreenFeatureProgressData ToyTown() => new(
        2, 2, "Toy Town", 15, "", "magnet", FeatureUnlockDataAsset.ViewOf(new CollectionScreenContentPackData { name = "Toy Town", stickerUrl = "@picture/rocket" }), null, null);

    public void Initialize(WinScreenFeatureProgressData data)
    {
        if (data.CurrentFeatureTypeToViewData is not { } feature)
            return;
        if (feature.FeatureUnlockView is { } view)
            featureImageHolder.Add(view(PictureSize).At(0, 0));
        explanationText.SetLocalization(feature.Explanation, feature.Explanation);
        SetTitleAndHeaderTextLocalized(feature.FeatureUnlockType, feature.FeatureUnlockName);
    }

    public void SetTitleAndHeaderTextLocalized(string featureTitle, string featureName)
    {
        if (KeyOf(featureTitle) is not { } key)
            return;
        var isBonus = featureTitle == "BONUS LEVEL";
        titleText.SetLocalization(key, isBonus ? "UP NEXT" : featureTitle);
        headerText.SetLocalization(featureTitle == "CONTENT BLOCK" ? featureName : isBonus ? "qv_bl_name" : $"{key}_{featureName}", featureName);
    }

    private static string? KeyOf(string type) => type switch
    {
        "BLOCKER" => "level_complete_unlock_blocker",
        "BOOSTER" => "level_complete_unlock_booster",
        "PREBOOSTER" => "level_complete_unlock_prebooster",
        "LEVEL FEATURE" => "level_complete_unlock_level_feature",
        "CONTENT BLOCK" => "level_complete_unlock_content_block",
        "BONUS LEVEL" => "qv_bl_next",
        _ => null,
    };
}
