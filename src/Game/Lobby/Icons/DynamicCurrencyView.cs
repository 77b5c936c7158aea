/*
 * Builds an icon for one currency and animates the amount whenever some of it arrives. The
 * constructor lays out the token, the sparkles and a label, and prepares the scenario that plays
 * on them. Initialize ties the icon to a currency and starts listening; a matching collection
 * signal then leads to Show, which fills the label, plays the scenario and reports the amount
 * through a second signal.
 */
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Reward.Scripts.Runtime;

/// <summary>An icon of the lobby that shows how much of its currency arrives.</summary>
public class DynamicCurrencyView : IconView
{
    protected LocalizedText? accumulationText;
    protected ScenarioBase? accumulationItemClaimScenario;

    private IDynamicCurrencyData? _dynamicCurrencyData;

    [Template("DynamicCurrencyIcon")]
    public DynamicCurrencyView()
    {
        var token = Icon("token", 140).At(0, 0).SceneObject;
        var sparkles = Sparkles(180);
        var burst = Group(0, 0).At(0, 0);
        burst.Add(sparkles);
        accumulationText = Label("", Number.At(60), 260).Top(-40);
        var amount = accumulationText.Whole;
        Pressable(Group(160, 160, token, burst, amount.Off()), "token", OnClick).SceneObject.With(this);
        accumulationItemClaimScenario =
            [Pop(amount), Call(sparkles.Play), Pulse(token), Meanwhile(Shift(amount, y: 60, seconds: 0.5f)), Pause(0.3f), Fade(amount, 0)];
    }

    public override void Initialize(IIconData data)
    {
        // Other data is turned away before the base class sees it, so the icon keeps its earlier
        // state.
        if (data is not IDynamicCurrencyData currency)
            return;
        base.Initialize(data);
        // A shown icon is initialized again when new data comes. Only the first call subscribes,
        // which is why this check must stand before the assignment.
        if (_dynamicCurrencyData == null)
            Listen<DynamicCurrencyCollectionSignal>(OnCollection);
        _dynamicCurrencyData = currency;
    }

    /// <summary>Ignores other currencies, which have their own icons.</summary>
    private void OnCollection(DynamicCurrencyCollectionPayload collected)
    {
        if (collected.CurrencyName == _dynamicCurrencyData?.DynamicCurrencyName)
            Show(collected).Forget();
    }

    private async Task Show(DynamicCurrencyCollectionPayload collected)
    {
        // The label keeps its key and gets a new argument: an amount of 25 fills "+{0}" as "+25".
        accumulationText?.SetLocalization(accumulationText.LocalizedKey, "+{0}", collected.Amount);
        await accumulationItemClaimScenario.ExecuteCommandsSafe();
        SignalBus.Get<DynamicCurrencyCollectedSignal>().Invoke(new DynamicCurrencyCollectedPayload(collected.CurrencyName, collected.Amount));
    }
}
