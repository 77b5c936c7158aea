/*
 * Shows the hint button of a level, with a loader while a hint ad runs and a moving hand that
 * points at it. The owner calls Activate to follow the ad signals and Deactivate to stop, and
 * shows, disables or hides the button in between. Those calls set two flags, and a click reads the
 * loader flag and the cap to choose between silence, a message and the hint signal.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.UI;

/// <summary>The button for a hint, and a hand that reminds the player of it.</summary>
public sealed class SaveThePiggyHintView : GameView
{
    private readonly Listeners _whileActive = new();
    private readonly SceneObject _button, _hand, _picture, _waiting;
    private readonly ScenarioBase _showHintButton, _handScenario;
    /// <summary>
    /// A capped button can still be clicked, so _isCapped decides in the click what is sent;
    /// _isEnabled only guards the hand.
    /// </summary>
    private bool _isLoading, _isCapped, _isEnabled;

    public SaveThePiggyHintView()
    {
        LocalizedText words;
        Group(520, 170,
            _button = VideoButton(OnHintButtonClicked, out words, out _picture, out _waiting, 480, 150).At(0, 0),
            _hand = Icon("hand", 150).At(210, -70).Off())
            .With(this);
        words.SetLocalization("PIGGY_HINT", "Hint");
        _showHintButton = [Pop(_button)];
        _handScenario = Loop(Shift(_hand, x: -26, y: 26, seconds: 0.4f), Shift(_hand, seconds: 0.4f));
    }

    public void Activate()
    {
        // Starts without the loader, as an ad may have ended while nobody listened.
        HideLoader();
        _whileActive.Listen<SaveThePiggyHintAdStartedSignal>(ShowLoader);
        _whileActive.Listen<SaveThePiggyHintAdEndedSignal>(HideLoader);
    }

    public void Deactivate()
    {
        _whileActive.End();
        HideLoader();
    }

    public void ShowHintButton()
    {
        _isEnabled = true;
        _isCapped = false;
        Placing.RectOf(_button).IsGrey = false;
        _showHintButton.ExecuteSafe();
    }

    public void HideHintButton()
    {
        _isEnabled = false;
        _button.Active = _hand.Active = false;
        HideLoader();
    }

    /// <summary>The button stays visible, to explain why there is no hint.</summary>
    public void DisableHintButton()
    {
        _isEnabled = false;
        _isCapped = true;
        _button.Active = true;
        Placing.RectOf(_button).IsGrey = true;
        HideLoader();
    }

    public void SetHintHandAnimation(bool active)
    {
        // Starting needs an enabled button, but stopping passes in any state, so the loop can
        // still be cancelled after the button was hidden or disabled.
        if (!_isEnabled && active)
            return;
        _hand.Active = active;
        if (active)
            _handScenario.ExecuteSafe();
        else
            _handScenario.CancelExecutionSafe();
    }

    private void ShowLoader() => ShowLoading(true);
    private void HideLoader() => ShowLoading(false);
    private void ShowLoading(bool isLoading)
    {
        _isLoading = isLoading;
        _waiting.Active = isLoading;
        _picture.Active = !isLoading;
    }

    private void OnHintButtonClicked()
    {
        // A second click during an ad is dropped before it is even reported.
        if (_isLoading)
            return;
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke("hint", "in_level");
        if (_isCapped)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.SecondaryMaxCapping);
        else
            SignalBus.Get<SaveThePiggyHintButtonClickedSignal>().Invoke();
    }
}
