/*
 * Holds timings and curves as a game item, looked up by id in the table that TableName names. Code
 * that can't do without the shared settings reads Default, which is item 0 and throws if that is
 * missing; GetAnimationCurveData leaves a missing item to its caller as null. The initial values
 * below stand for fields that nothing else sets.
 */
using Data.GameItems;
using Nelvora.Engine.Motion;

namespace Nelvora.Core.Views;

/// <summary>Times, in seconds, and curves that all popups and panels share.</summary>
public sealed class UiAnimationCurveData : GameItem
{
    private const string TableName = "Animation/AnimationCurveData";

    /// <summary>
    /// The background's fade starts at 0.1 and lasts 0.3, so it ends with the panel's entrance of
    /// 0.4 if both are counted from the same moment.
    /// </summary>
    public float PopupStartAlpha = 35, PanelFadeDuration = 0.2f, PopUpPanelEnterDuration = 0.4f;
    public AnimationCurve PopUpEntranceCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public Ease PopUpEntranceEase = Ease.OutElastic;

    /// <summary>The opacity of the dark background.</summary>
    public float BackGroundAlpha = 0.4f, BackGroundFadeInStartPosition = 0.1f, BackGroundFadeInDuration = 0.3f;

    /// <summary>The panel's size while it leaves.</summary>
    public AnimationCurve PopUpExitCurve = AnimationCurve.EaseInOut(0, 1, 1, 0);
    /// <summary>
    /// 0.07 + 0.07 = 0.14: counted from the start of the exit, the fade ends just when the curve
    /// does, so change these three together.
    /// </summary>
    public float PopUpExitCurveTime = 0.14f, AlphaDecayStartPosition = 0.07f, AlphaDecayDuration = 0.07f, BackGroundDecayTime = 0.07f;

    public float darkeningEnterTime = 0.2f, darkeningDuration = 0.2f, outOfSpaceEnterTime = 0.2f, outOfSpaceEnterDuration = 0.2f;
    public AnimationCurve outOfSpaceEnterEase = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public float otherBoostersDisapearTime = 0.2f, giveUpButtonAppearTime = 0.2f, playOnExpendTime = 0.2f;
    public float tapToSeeEnterTime = 0.2f, activateInteractionTimeForPlayOnEnterance = 0.2f;

    /// <summary>The game's own settings.</summary>
    public static UiAnimationCurveData Default =>
        GetAnimationCurveData(0) ?? throw new InvalidOperationException($"the content has no GameItems/{TableName}/0.json");

    public static UiAnimationCurveData? GetAnimationCurveData(int id) => GameItemManager.GetGameItem<UiAnimationCurveData>(TableName, id);
}
