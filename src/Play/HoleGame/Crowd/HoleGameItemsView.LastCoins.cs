using System.Numerics;
using System.Runtime.InteropServices;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The last few coins of a bonus level fly into the hole by themselves, so that players needn't search for them.</summary>
public sealed partial class HoleGameItemsView
{
    private const int LastCoins = 16;

    /// <summary>Smaller boards are played to their end, since they have hardly more than the last coins.</summary>
    private const int CoinsOfAFullBoard = 4 * LastCoins;

    /// <summary>
    /// They set off almost at once, and fly slowly enough to be followed. Otherwise, players would believe that coins had vanished.
    /// </summary>
    private const float CallPerUnit = 0.01f, FlightPerUnit = 0.03f;

    private readonly List<int> _lastCoins = [];

    private void CallLastCoins()
    {
        if (_levelState is not { IsBonusLevel: true } || _allItemData.Count < CoinsOfAFullBoard || _isPaused || _raycastDetector?.IsBlocked() == true)
            return;
        _lastCoins.Clear();
        foreach (ref readonly var record in CollectionsMarshal.AsSpan(_allItemData))
        {
            if (record.IsConsumed || record.ShouldBeHidden)
                continue;
            if (_lastCoins.Count == LastCoins)
                return;
            _lastCoins.Add(record.VirtualIndex);
        }
        foreach (var index in _lastCoins)
        {
            if (_configuration.GetConfig(_itemIdMap[index]) is { InLevelRewardCapability.Enabled: true } or { GoldenTileCapability.Enabled: true })
                Call(index);
        }
    }

    private void Call(int index)
    {
        if (!Record(index).IsInFlight)
        {
            // One out of sight has to get its object first.
            SetItemFlightExempt(Record(index).DataIndex, true);
            _dynamicItemsIndices.Add(index);
        }
        if (ViewOf(index) is not { Consumed: false, SceneObject.Active: true } view || _guests.Exists(guest => guest.View == view))
            return;
        var way = Vector3.Distance(view.Transform.Position, PlayerView.PlayerPosition);
        // An item above the hole falls in anyway.
        if (view.IsPhysicsActive && way < PlayerView.HoleRadius)
            return;
        Invite(index, view, way * CallPerUnit, FlightSeconds + way * FlightPerUnit);
    }
}
