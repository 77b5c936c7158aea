using Nelvora.Core.Views;
using Nelvora.Engine.Motion;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;
using UI.PopUpNs.Signals;

namespace UI.PopUpNs;

/// <summary>
/// The older kind of popup; new ones derive from <c>PopupViewBase</c>. It is a screen that opens over others: its panel grows out of a
/// background that darkens.
/// </summary>
public class PopUp : Screen, IPopupVisibility
{
    private const float SmallPanel = 0.7f;

    /// <summary>No curtain takes longer to close.</summary>
    private const float CoveredAfter = 2;

    private const float SecondsIntoBoard = 0.6f;

    protected Image? BackGroundImage;
    protected SceneObject? PopUpContainer;
    protected ScreenArguments? lastScreenArguments;

    /// <summary>Played while another popup takes the front, and when it is gone.</summary>
    protected ScenarioBase? _closePopup, _openPopup;

    private bool _isStaying;

    /// <summary>Set when closing the popup leads on to something that covers the screen: until then the popup stays as it was.</summary>
    protected bool StaysUntilCovered { get; set; }

    /// <summary>
    /// Set when a board takes the popup's place. The frame in which that is built is long: the popup waits for its end, or it would
    /// be gone at once.
    /// </summary>
    protected bool FadesIntoBoard { get; set; }

    protected static UiAnimationCurveData animData => UiAnimationCurveData.Default;

    public override string GetName() => "";

    public override void Activate(ScreenArguments? screenArguments)
    {
        StartNewSequence();
        _isStaying = false;
        SetCurrencyPanelVisibility();
        canvas.Enabled = true;
        _screenArguments = lastScreenArguments = screenArguments;
        canvasGroup.BlocksRaycasts = true;
        canvasGroup.Interactable = false;
        canvasGroup.Alpha = animData.PopupStartAlpha;
        Darken(0);
        ScalePanel(SmallPanel);
        AddEntrance(sequence!);
        SignalBus.Get<LegacyPopUpActivatedSignal>().Invoke(this);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        Exit();
        SignalBus.Get<LegacyPopUpDeactivatedSignal>().Invoke(this);
    }

    public override Task DeactivateAsync(CloseScreenArguments closeScreenArguments) => Exit().Done;

    public void DoInvisibleAsync() => _closePopup.ExecuteSafe();
    public void DoVisibleAsync() => _openPopup.ExecuteSafe();

    /// <summary>Something lies over the whole screen.</summary>
    protected void GoWhenCovered()
    {
        if (_isStaying)
            canvas.Enabled = false;
    }

    /// <summary>The background keeps its colour, more or less of it.</summary>
    protected void Darken(float alpha)
    {
        if (BackGroundImage == null)
            return;
        // A shade is built as dark as it becomes, for scripts that fade it in.
        BackGroundImage.Tint = BackGroundImage.Tint with { A = alpha };
        Placing.RectOf(BackGroundImage).MotionAlpha = 1;
    }

    protected Tween<float> DarkenOver(float from, float to, float seconds) => Move.Value(from, to, seconds, Darken).Ease(Ease.Linear);

    private void AddEntrance(Sequence entrance)
    {
        entrance.Append(canvasGroup.FadeTo(1, animData.PanelFadeDuration));
        if (PopUpContainer != null)
            entrance.Insert(0, PopUpContainer.Transform.ScaleTo(1, animData.PopUpPanelEnterDuration).Ease(animData.PopUpEntranceEase));
        entrance.InsertCall(animData.PopUpPanelEnterDuration, () => canvasGroup.Interactable = true);
        entrance.Insert(animData.BackGroundFadeInStartPosition, DarkenOver(0, animData.BackGroundAlpha, animData.BackGroundFadeInDuration));
    }

    private Sequence Exit()
    {
        ResetScreen();
        _isStaying = StaysUntilCovered;
        if (_isStaying)
            return sequence!.AppendInterval(CoveredAfter).AppendCall(() => canvas.Enabled = false);
        if (FadesIntoBoard)
        {
            BeginWhenDrawn(sequence!).Forget();
            return sequence!
                .Insert(0, Move.Value(1, 0, animData.PopUpExitCurveTime, ScalePanel).Ease(Ease.InBack))
                .Insert(0, canvasGroup.FadeTo(0, SecondsIntoBoard))
                .AppendCall(() => canvas.Enabled = false);
        }
        return sequence!
            .Insert(animData.AlphaDecayStartPosition, canvasGroup.FadeTo(0, animData.AlphaDecayDuration))
            .Insert(0, Move.Value(0, 1, animData.PopUpExitCurveTime, time => ScalePanel(animData.PopUpExitCurve.Evaluate(time))).Ease(Ease.Linear))
            .Insert(0, DarkenOver(animData.BackGroundAlpha, 0, animData.BackGroundDecayTime))
            .AppendCall(() => canvas.Enabled = false);
    }

    private static async Task BeginWhenDrawn(Sequence exit)
    {
        exit.IsPaused = true;
        await Wait.Drawn();
        exit.IsPaused = false;
    }

    private void ScalePanel(float scale)
    {
        if (PopUpContainer != null)
            PopUpContainer.Transform.LocalScale = new(scale);
    }
}

/// <summary>A popup that can be hidden while another one is open.</summary>
public interface IPopupVisibility
{
    void DoInvisibleAsync();
    void DoVisibleAsync();
}
