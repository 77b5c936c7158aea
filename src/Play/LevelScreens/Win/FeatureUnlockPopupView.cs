/*
 * Builds a popup that announces one unlocked feature or area. The constructor lays out empty
 * labels and holders and prepares the default scenarios; Initialize then fills them from the data
 * and may exchange a scenario, so it has to run before the popup is shown. An area gets its
 * scenery, while another feature gets its picture above a hole, into which it sinks at the end.
 * SetTitleAndHeaderTextLocalized turns the feature's type into localization keys.
 */
using Levels;
using Modules.UI.Curtain.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Presents what the player has just unlocked: it rises out of the hole.</summary>
public sealed class FeatureUnlockPopupView : PopupViewBase, IPopupDataInitializable<WinScreenFeatureProgressData>
{
    private const float PictureSize = 580, PicturePlace = 110, HolePlace = -290, SinkSeconds = 0.2f, OpenSeconds = 0.35f;

    /// <summary>The time until a new area is in its place.</summary>
    private const float SecondsToLand = 0.7f;

    private readonly LocalizedText titleText = Tag("", 460, Orange, 96), headerText = FeastTitle(""), explanationText = FeastMessage("");
    /// <summary>
    /// The words have a group of their own, so that they can fade while the picture sinks
    /// separately.
    /// </summary>
    private readonly SceneObject featureImageHolder = Group(0, 0).Fill(), _place = Group(0, 0).Fill(), _words;
    private readonly ScenarioBase showScenarioTbb;

    [Template("FeatureUnlockPopup")]
    public FeatureUnlockPopupView()
    {
        // The explanation is wrapped in a group that outlives it. Initialize may destroy the text,
        // and the scenarios below still have something to hide and fade.
        SceneObject title = titleText.Whole.Top(392), ribbon = headerText.Whole,
            telling = Group(0, 0, explanationText.Whole).Fill(), ok = Button("OK", Close).Bottom(FeastButton).SceneObject;
        Screen(Glass(), _place, featureImageHolder, _words = Moment(ribbon, close: null, telling, title, ok)).With(this);
        _showScenario =
        [
            Hide(featureImageHolder, ribbon, title, telling, ok), Emerge(SceneObject, seconds: 0.3f), Sound(SoundFxType.GiftSound),
            Meanwhile(Pop(featureImageHolder, 0.5f)), Meanwhile(ComeFrom(featureImageHolder, y: HolePlace, seconds: 0.35f)),
            ComeFrom(ribbon, y: 500, seconds: 0.3f), Meanwhile(Fade(telling, 1, 0.25f, from: 0)), Meanwhile(Pop(title, 0.25f)), Pop(ok),
        ];
        // A clock strikes instead of rising.
        showScenarioTbb =
        [
            Hide(featureImageHolder, ribbon, title, telling, ok), Emerge(SceneObject, seconds: 0.3f), Sound(SoundFxType.GiftSound),
            Pop(featureImageHolder), Wiggle(featureImageHolder, 12),
            ComeFrom(ribbon, y: 500, seconds: 0.3f), Pop(title, 0.25f), Pop(ok),
        ];
        // Initialize replaces this for a feature that is drawn over a hole. Areas, and features
        // without a view, keep it.
        _hideScenario = [Sink(SceneObject)];
    }

    [Sample("featureUnlock")]
    public static WinScreenFeatureProgressData Magnet() =>
        new(
            CurrentFeatureTarget: 2, CurrentFeatureProgress: 2, "magnet", NextFeatureTarget: 2,
            "sizeincrease", "compass", new FeatureUnlockDataAsset().GetFeatureTypeToViewData("magnet"),
            NextFeatureTypeToViewData: null, PreviousFeatureTypeToViewData: null);

    /// <summary>
    /// A pack whose 15 levels are all done, so the bar is full: 15 of 15. Its view comes from
    /// ViewOf and not from the list of features.
    /// </summary>
    [Sample("areaUnlock")]
    public static WinScreenFeatureProgressData ToyTown() => new(
        CurrentFeatureTarget: 15, CurrentFeatureProgress: 15, "Toy Town", NextFeatureTarget: 2, NextFeatureName: "", "magnet",
        FeatureUnlockDataAsset.ViewOf(new CollectionScreenContentPackData { name = "Toy Town", background = new() { androidRef = "toyTown" } }),
        NextFeatureTypeToViewData: null,
        PreviousFeatureTypeToViewData: null);

    [Sample("mastersUnlock")]
    public static WinScreenFeatureProgressData Masters() => new(
        CurrentFeatureTarget: 2, CurrentFeatureProgress: 2, ContentBlocksModel.HoleMasterText, NextFeatureTarget: 15, NextFeatureName: "", "magnet",
        FeatureUnlockDataAsset.ViewOf(new CollectionScreenContentPackData { name = ContentBlocksModel.HoleMasterText }),
        NextFeatureTypeToViewData: null,
        PreviousFeatureTypeToViewData: null);

    public void Initialize(WinScreenFeatureProgressData data)
    {
        // Without a feature the labels stay empty and the default scenarios remain.
        if (data.CurrentFeatureTypeToViewData is not { } feature)
            return;
        // Only the choice of scenario differs for the time bonus; its picture and texts are filled
        // in like those of other features below.
        if (data.CurrentFeatureName == FeatureUnlockDataAsset.TimeBonus)
            _showScenario = showScenarioTbb;
        // The area is tested first because ViewOf gives a pack a sticker view as well. Here the
        // scenery takes the place of that sticker.
        if (feature.Area is { } area)
        {
            _place.Add(AreaSky(area));
            var land = AreaScenery.Of(area);
            featureImageHolder.Add(land);
            AreaScenery.JumpOut(land, SecondsToLand);
        }
        else if (feature.FeatureUnlockView is { } view)
        {
            var ground = Group(0, 0, TreasureSky(), Burst(1500).At(0, PicturePlace)).Fill();
            var hole = new HoleMouth(ground, 860, 270, HolePlace);
            _place.Add(hole.Rim).Add(ground).Add(hole.Depth);
            // SinkPicture starts its motions and returns at once, so the pause of 0.2 seconds
            // gives them time to end before the hole opens. The last pause keeps the popup there
            // for the 0.35 seconds of the opening, which makes 0.55 seconds of pauses in all.
            _hideScenario =
            [
                Meanwhile(Fade(_words, 0, SinkSeconds)), Call(SinkPicture), Pause(SinkSeconds),
                Call(() => hole.Open(OpenSeconds).For(SceneObject)), Pause(OpenSeconds),
            ];
            featureImageHolder.Add(
                Group(
                    PictureSize, PictureSize, Glow(900).At(0, 0),
                    view(PictureSize).Add(new Floating(height: 14, seconds: 1.6f)).At(0, 0), Twinkles(900, 620).At(0, 0))
                    .At(0, PicturePlace));
        }
        // The explanation serves both as key and as text. It is empty for the journey chest, the
        // time bonus and the packs other than the masters' one, and then the label is removed.
        if (feature.Explanation.Length > 0)
            explanationText.SetLocalization(feature.Explanation, feature.Explanation);
        else
            explanationText.Whole.DestroyNow();
        SetTitleAndHeaderTextLocalized(feature.FeatureUnlockType, feature.FeatureUnlockName);
    }

    public void SetTitleAndHeaderTextLocalized(string featureTitle, string featureName)
    {
        // A type that KeyOf doesn't know leaves both labels as they are. A new type in
        // FeatureUnlockDataAsset therefore needs a case there too.
        if (KeyOf(featureTitle) is not { } key)
            return;
        var isBonus = featureTitle == "BONUS LEVEL";
        titleText.SetLocalization(key, isBonus ? "UP NEXT" : featureTitle);
        // A booster called Magnet gets the key "level_complete_unlock_booster_Magnet". A pack uses
        // its bare name, such as "Toy Town", and the bonus level has one fixed key.
        headerText.SetLocalization(featureTitle == "CONTENT BLOCK" ? featureName : isBonus ? "qv_bl_name" : $"{key}_{featureName}", featureName);
    }

    /// <summary>The picture returns to the hole that it came from. The hole then opens towards the background.</summary>
    private void SinkPicture()
    {
        // Both motions run side by side for the same time and nobody awaits them; the hide
        // scenario waits with a pause of SinkSeconds instead.
        _ = PartMotion.Of(featureImageHolder).Offset(new Vector2(0, HolePlace), SinkSeconds).Ease(Ease.InQuad);
        _ = PartMotion.Of(featureImageHolder).Scale(0, SinkSeconds).Ease(Ease.InQuad);
    }

    /// <summary>
    /// The cases have to match the type strings of FeatureUnlockDataAsset letter for letter.
    /// </summary>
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
