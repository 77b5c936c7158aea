using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Rewards.Flights;

/// <summary>For pages that hide the lobby's counters. Shows the player's coins while more of them fly in.</summary>
public sealed class CoinPurse : Component, IEachFrame
{
    private readonly LocalizedText _coins = Counter("coin", "", 260);
    private readonly CoinAmount _amount;
    private readonly ScenarioBase _visit;

    /// <param name="x">From the middle of the screen. The default is below the first button, where no page has anything.</param>
    /// <param name="y">From the screen's upper edge.</param>
    public CoinPurse(float x = -352, float y = 192)
    {
        var plate = _coins.Whole;
        _amount = new CoinAmount(_coins);
        Group(0, 0, plate.Top(y, x).Off()).Fill().With(this);
        _visit = [Pop(plate, 0.25f), Pause(2.6f), Fade(plate, 0), Hide(plate)];
    }

    public bool IsInSight => _coins.Whole.Active;
    public Vector3 CoinPosition => _coins.Whole.Child(0).Transform.Position;

    /// <summary>Starts with what the player had before, and counts on from there when it is enabled.</summary>
    public void Begin(int coins)
    {
        _amount.Begin(coins);
        Enabled = false;
    }

    public void EachFrame() => _amount.Update();

    public void Show() => _visit.ExecuteSafe();
}
