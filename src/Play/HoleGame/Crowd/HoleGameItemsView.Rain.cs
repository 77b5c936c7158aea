namespace Modules.HoleGame.Runtime.View;

/// <summary>The coins of a bonus level come down when the board is first seen.</summary>
public sealed partial class HoleGameItemsView
{
    private const float RainSeconds = 1.5f, DropSeconds = 0.6f, DropsFrom = 60, Unseen = 500, LandsAt = 0.62f, Bounces = 1.4f, HighestHop = 3;

    /// <summary>The time is negative until the rain starts, which is when nothing covers the board any more.</summary>
    private const float BeforeRain = -0.2f;

    private float _rained = RainSeconds;

    private bool IsRaining => _rained < RainSeconds;

    private void LetItRain()
    {
        if (!IsRaining)
            return;
        _rained = _rained <= 0 && _raycastDetector.IsBlocked() ? BeforeRain : MathF.Min(_rained + GameHost.Current.Clock.Delta, RainSeconds);
        for (var i = 0; i < _spawnedItems.Count; i++)
        {
            var index = _spawnedItems[i];
            if (ViewOf(index) is not { Consumed: false } view
                || _configuration.GetConfig(_itemIdMap[index])?.InLevelRewardCapability?.Enabled != true)
                continue;
            var place = _levelState!.Items[Record(index).DataIndex].SpawnPosition;
            if (view.IsPhysicsActive)
            {
                // If a magnet wakes a coin in the air, put it on the floor first. From such a height, it would fall through the floor.
                if (view.Transform.Position.Y > place.Y + HighestHop)
                {
                    view.Transform.Position = place;
                    view.Body.Velocity = Vector3.Zero;
                }
                continue;
            }
            // The waits are spread over the whole rain. A coin always has the same one, whenever it comes into sight.
            var wait = (RainSeconds - DropSeconds) * ((index * 0.618034f) % 1);
            var share = (_rained - wait) / DropSeconds;
            view.Transform.Position = place + Vector3.UnitY * HeightAfter(share);
            view.ShowInAir(share < 1);
        }
    }

    /// <summary>The height of a falling coin, which hops once.</summary>
    private static float HeightAfter(float share)
    {
        if (share <= 0)
            return Unseen;
        share = MathF.Min(share, 1);
        if (share < LandsAt)
            return DropsFrom * (1 - share * share / (LandsAt * LandsAt));
        var hop = (share - LandsAt) / (1 - LandsAt);
        return 4 * Bounces * hop * (1 - hop);
    }
}
