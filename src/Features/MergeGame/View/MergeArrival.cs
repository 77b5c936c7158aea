using Data.DataBaseNS;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.UIAnimationUtillies.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>Over everything else in the garden: what the player has just got, and his purse for as long as coins arrive.</summary>
internal sealed class MergeArrival : Component
{
    private const float PrizeSize = 220, SecondsToSee = 0.6f;

    private readonly LocalizedText _coins = Counter("coin", "", 300);
    private readonly UpdateTextAmountAnimation _count = new() { _tweenDuration = 0.6f };
    private readonly ScenarioBase _showPurse;
    private int _seen = PlayerData.Coin;

    public MergeArrival()
    {
        var purse = _coins.Whole;
        Group(0, 0, purse.Top(200).Off()).Fill().With(this);
        SceneObject.Add(_count);
        _showPurse = [Pop(purse, 0.25f), Wait(1.9f), Fade(purse, 0), Hide(purse)];
    }

    /// <summary>With the prize itself. The player has it already.</summary>
    public async Task Show(GenericRewardsData prize, SceneObject from)
    {
        ShowPurse();
        // The next one may come before this one is gone.
        var flight = new CollectablesView { collectableTemplate = static () => CollectablesView.Rising(PrizeSize, SecondsToSee) };
        SceneObject.Add(Group(0, 0).With(flight));
        await flight.PlayCollectAnimation(from.Transform.Position, prize);
        if (flight.Alive())
            flight.SceneObject.Destroy();
    }

    public void ShowPurse()
    {
        if (PlayerData.Coin == _seen)
            return;
        _showPurse.ExecuteSafe();
        _count.UpdateTextAmount(_seen, _seen = PlayerData.Coin, _coins.SceneObject.Get<Text>()!);
    }
}
