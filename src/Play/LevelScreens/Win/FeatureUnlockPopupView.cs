using Levels;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Presents what the player has just unlocked.</summary>
public sealed class FeatureUnlockPopupView : PopupViewBase, IPopupDataInitializable<WinScreenFeatureProgressData>
{
    private const float PictureSize = 360, HeaderHeight = 700;

    private readonly LocalizedText titleText, headerText, explanationText;
    private readonly SceneObject featureImageHolder, _popup;

    [Template("FeatureUnlockPopup")]
    public FeatureUnlockPopupView()
    {
        headerText = PopupTitle();
        Screen(
            Shade(),
            _popup = Popup(headerText, 1340, Close,
                Header(HeaderHeight, Glow(760).At(0, 0), Twinkles(840, 460), featureImageHolder = Group(0, 0).At(0, 0)),
                titleText = Label("", LargeInk.At(68), 840).Top(HeaderHeight + 52),
                explanationText = Label("", LargeInk.At(52), 840, lines: 2).Top(HeaderHeight + 150),
                Button("OK", Close).Bottom(64)))
            .With(this);
        (_showScenario, _hideScenario) = ([Sound(SoundFxType.GiftSound), Pop(_popup)], [Fade(_popup, 0, 0.15f)]);
    }

    [Sample("featureUnlock")]
    public static WinScreenFeatureProgressData Magnet() =>
        new(2, 2, "magnet", 2, "sizeincrease", "compass", new FeatureUnlockDataAsset().GetFeatureTypeToViewData("magnet"), null, null);

    [Sample("mastersUnlock")]
    public static WinScreenFeatureProgressData Masters() => new(
        2, 2, ContentBlocksModel.HoleMasterText, 15, "", "magnet", FeatureUnlockDataAsset.ViewOf(new CollectionScreenContentPackData { name = ContentBlocksModel.HoleMasterText }), null, null);

    public void Initialize(WinScreenFeatureProgressData data)
    {
        if (data.CurrentFeatureTypeToViewData is not { } feature)
            return;
        if (feature.Area is { } area)
            ShowArea(area);
        else if (feature.FeatureUnlockView is { } view)
            featureImageHolder.Add(view(PictureSize).At(0, 0));
        if (feature.Explanation.Length > 0)
            explanationText.SetLocalization(feature.Explanation, feature.Explanation);
        else
            explanationText.SceneObject.DestroyNow();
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

    /// <summary>Its island floats into its land, as it will in the lobby.</summary>
    private void ShowArea(IslandLook area)
    {
        const float size = 0.78f;
        var island = Group(0, 0, AreaScenery.Of(area)).At(0, -AreaScenery.Above * size - 36);
        island.Transform.LocalScale = new(size);
        featureImageHolder.Add(AreaLand(area, HeaderHeight, island).At(0, 0));
        _showScenario = [Sound(SoundFxType.GiftSound), Meanwhile(ComeFrom(island, y: 760, seconds: 1.1f)), Pop(_popup)];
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
