/*
 * Turns the state of a pre-booster into a look, and clicks into a choice, a purchase request or a
 * message. UpdateState runs when the controller reports a new state or amount, OnButtonInteraction
 * when the player clicks; both go by the state's name. The choice is held in _isSelected, and
 * Select passes it to the controller through an event, while signals tell the rest of the game.
 */
using Core.Signal;
using Modules.Prebooster.Analytics;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Common.Common;
using Quillfen.ScenarioEditor;

namespace Modules.Prebooster;

/// <summary>
/// CanUse makes a difference in the "Amount" state alone, where it separates a usable stock from an
/// offer to get more.
/// </summary>
public sealed record PreboosterViewData(string StateName, bool CanUse);

/// <summary>The button of one pre-booster.</summary>
public sealed partial class PreboosterView : Component
{
    private readonly PreBoosterKind _preBoosterKind;
    private bool _isSelected;

    public event Action<bool>? OnSelectionChangedForUsingFromAmount;

    public int UnlockLevel { get; private set; }

    public void OnActivate(int unlockLevel, int? additionalParameter)
    {
        // Clears a choice left from an earlier showing; the event goes out too, so the
        // controller's copy is cleared with it.
        Select(false);
        UnlockLevel = unlockLevel;
        // Without a strength the text stays as it was.
        if (additionalParameter is { } strength)
            _additionalParamText.SetLocalization(_additionalParamFormat, _additionalParamFormat, strength);
    }

    public void UpdateState(PreboosterViewData data)
    {
        switch (data.StateName)
        {
            case "Amount":
                // A new amount or state drops the player's choice, since the scenario that follows
                // shows the button as not chosen.
                Select(false);
                (data.CanUse ? _amountScenario : _emptyScenario).ExecuteSafe();
                break;
            case "TimeLimited":
                _timeLimitedScenario.ExecuteSafe();
                break;
            case "Locked" or "Unavailable":
                _lockedScenario.ExecuteSafe();
                break;
            case "Free":
                _freeScenario.ExecuteSafe();
                break;
        }
    }

    public void UpdateAmount(int amount) => _amountText.SetNonLocalizedText($"{amount}");
    public void BindTimer(BindableProperty<TimeSpan> timeLeft) => _timerView.BindTimer(timeLeft);
    public void UnbindTimer() => _timerView.UnBindTimer();

    public void OnButtonInteraction(PreboosterViewData data)
    {
        // A time-limited pre-booster has no case, so a click on it does nothing.
        switch (data)
        {
            case { StateName: "Free" }:
                // A free one is toggled through the event alone, without the selected and
                // unselected signals that Choose sends.
                Select(!_isSelected);
                (_isSelected ? _freeToSelectedScenario : _freeScenario).ExecuteSafe();
                break;
            case { StateName: "Amount", CanUse: true }:
                Choose();
                break;
            // Reached only when CanUse is false, as the case above takes the rest.
            case { StateName: "Amount" }:
                AskForMore();
                break;
            case { StateName: "Locked" }:
                // With an unlock level of 12, the fallback text reads "Unlocks at Level 12!".
                Say(LocalizationUtil.GetTranslationOrDefault("booster_locked_button", "Unlocks at Level {0}!", parameters: [UnlockLevel]));
                break;
            case { StateName: "Unavailable" }:
                Say(LocalizationUtil.GetTranslationOrDefault("prebooster_coming_soon", "Coming Soon"));
                break;
        }
    }

    /// <summary>A pre-booster that is bought here is also chosen for this level.</summary>
    public async Task PlayCollectAnimationAsync()
    {
        // Kept in a local so that input is released on the same container that was blocked, also
        // when the animation throws.
        var container = UIContainer.Instance;
        container?.BlockInput(this);
        try
        {
            PreboosterSelectedAutomatically();
            await _collectedScenario.ExecuteCommandsSafe();
        }
        finally
        {
            container?.DontBlockInput(this);
        }
    }

    private void PreboosterSelectedAutomatically()
    {
        // An existing choice stays, and no second signal is sent for it.
        if (_isSelected)
            return;
        Select(true);
        // The true marks a choice made without a click on this button; Choose sends false.
        SignalBus.Get<PreboosterSelectedSignal>().Invoke(_preBoosterKind, true);
    }

    private void Choose()
    {
        // Flipped first, so both tests below see the new value: a click on an unchosen button
        // sends the selected signal.
        Select(!_isSelected);
        if (_isSelected)
            SignalBus.Get<PreboosterSelectedSignal>().Invoke(_preBoosterKind, false);
        else
            SignalBus.Get<PreboosterUnSelectedSignal>().Invoke(_preBoosterKind);
        (_isSelected ? _selectedScenario : _deselectedScenario).ExecuteSafe();
    }

    private void AskForMore()
    {
        SignalBus.Get<PreboosterPurchaseIconClicked>().Invoke();
        // The signal after this one has a type that depends on the kind. It must be a Signal
        // without payload, or the cast throws.
        SignalBus.Get<PreBoosterButtonSignal>().Invoke(_preBoosterKind);
        ((Signal)SignalBus.Get(PreBoosterMapper.ToSignal(_preBoosterKind))).Invoke();
    }

    private void Say(string text) =>
        SignalBus.Get<DisplayBubbleMessageSignal>().Invoke(
            new BubbleDisplayerInfo(text, new(0, 100), SceneObject, (1, 1), BubbleTextDisplayKind.PreBoosterButtonToolTip));

    private void Select(bool isSelected)
    {
        _isSelected = isSelected;
        // Raised even if the value is unchanged, which lets the controller set its copy right at
        // any time.
        OnSelectionChangedForUsingFromAmount?.Invoke(isSelected);
    }
}
