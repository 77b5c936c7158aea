using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// After a win, what is left in sight flies into the hole, as a celebration. It doesn't count any more, so golden tiles stay.
/// </summary>
public sealed partial class HoleGameItemsView
{
    private const float WaitPerUnit = 0.035f, FlightSeconds = 0.45f, FullHop = 2.4f, Depth = 2.2f, SmallestSize = 0.3f;

    private readonly record struct Guest(HoleGameItemView View, Vector3 Place, Vector3 Scale, float Hop, float Start);

    private readonly List<Guest> _guests = [];

    /// <summary>Calls all items into the hole, except for those that have a prize of their own or would explode.</summary>
    private void InviteAll(float secondsUntilWinScreen)
    {
        if (secondsUntilWinScreen <= 0)
            return;
        var longestWait = MathF.Max(secondsUntilWinScreen - FlightSeconds, 0);
        for (var i = 0; i < _spawnedItems.Count; i++)
        {
            ref var record = ref Record(_spawnedItems[i]);
            if (record.IsConsumed || record.VisibilityState != ItemVisibility.Visible || record.BlockerDependencyGroupId != -1
                || ViewOf(_spawnedItems[i]) is not { Consumed: false, SceneObject.Active: true } view
                || view.IsPhysicsActive
                || record.IsCarried
                || _configuration.GetConfig(_itemIdMap[_spawnedItems[i]]) is not
                {
                    BlockerCapability.Enabled: not true, InLevelRewardCapability.Enabled: not true, ProducerCapability.Enabled: not true,
                    GoldenTileCapability.Enabled: not true,
                })
                continue;
            record.IsConsumed = true;
            _dynamicItemsIndices.Remove(_spawnedItems[i]);
            view.LetGo();
            var (way, place) = (WayToRim(view), view.Transform);
            _guests.Add(new Guest(
                view, place.Position, place.LocalScale, MathF.Min(way, FullHop), Now + MathF.Min(way * WaitPerUnit, longestWait)));
        }
    }

    /// <summary>What stands at the rim falls in at once, without a hop, since it would seem to hang over the hole.</summary>
    private float WayToRim(HoleGameItemView view) =>
        MathF.Max(Vector3.Distance(view.Transform.Position, PlayerView.PlayerPosition) - PlayerView.HoleRadius, 0);

    private void LeadGuests()
    {
        var goal = PlayerView.PlayerPosition - Vector3.UnitY * Depth;
        for (var i = _guests.Count - 1; i >= 0; i--)
        {
            var (view, place, scale, hop, start) = _guests[i];
            var share = (Now - start) / FlightSeconds;
            if (share >= 1)
            {
                view.SetVisible(false, shadowEnabled: false);
                LeavePrint(_itemDataIndexToVirtualIndex[view.ItemIndex]);
                _guests.RemoveAt(i);
            }
            else if (share > 0)
            {
                view.Transform.Position = Vector3.Lerp(place, goal, share * share) + Vector3.UnitY * (hop * MathF.Sin(share * MathF.PI));
                view.Transform.LocalScale = scale * (1 - (1 - SmallestSize) * share * share);
            }
        }
    }
}
