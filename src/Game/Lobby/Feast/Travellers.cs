using System.Numerics;
using Levels;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>Friends who travel with the player to the next area. They wait for its island, leap onto it, and hop into its hole.</summary>
internal sealed class Travellers : Component
{
    private const float Size = 250, LeapSeconds = 0.62f, LeapHeight = 260,
        HopSeconds = 0.42f, HopHeight = 150, BetweenLeaps = 0.14f, BetweenHops = 0.07f;

    /// <summary>The time until the last friend is in the hole.</summary>
    public const float Seconds = LeapSeconds + HopSeconds + 2 * BetweenLeaps;

    /// <summary>The size of a friend on the island, as a share of the size in front of it.</summary>
    private const float SizeThere = 0.7f;

    /// <summary>The friends, and where each of them lands in front of the hole, relative to its middle.</summary>
    private readonly (SceneObject Friend, Vector2 BeforeHole)[] _friends =
        [(Friend("pig", 0.1f), new(-170, -14)), (Friend("tiger", 0.45f), new(0, -52)), (Friend("bunny", 0.8f), new(170, -14))];

    public Travellers() =>
        Group(0, 0, Standing(_friends[0].Friend, -290, 0), Standing(_friends[2].Friend, 290, 0), Standing(_friends[1].Friend, 0, -110)).With(this);

    /// <summary>Throws the friends up as the island lands.</summary>
    /// <param name="after">The delay in seconds.</param>
    public void Bounce(float after)
    {
        foreach (var (i, (friend, _)) in _friends.Index())
            friend.GetInChildren<Breathing>()!.Plan(Act.Leap(1.6f), after + i * BetweenHops);
    }

    public Task GoAhead(ContentBlockBackgroundView? area) =>
        Task.WhenAll(_friends.Select((friend, order) => GoAhead(friend.Friend, friend.BeforeHole, order * BetweenLeaps, area)));

    private static async Task GoAhead(SceneObject friend, Vector2 beforeHole, float delay, ContentBlockBackgroundView? area)
    {
        await Wait.Seconds(delay, friend.Token);
        var animal = friend.GetInChildren<Animal>()!;
        animal.Show(Stance.Cheering.Of(animal.Kind));
        var shadow = friend.Parent!.Child(0);
        _ = PartMotion.Of(shadow).Alpha(0, LeapSeconds / 2);
        await PartMotion.Of(friend).LeapTo(PartMotion.LobbyHole, beforeHole, SizeThere, LeapSeconds, LeapHeight);
        area?.GiveWay();
        await PartMotion.Of(friend.Child(0)).LeapInto(PartMotion.LobbyHole, PartMotion.LobbyHoleSize / SizeThere, HopSeconds, HopHeight);
        area?.GiveWay();
    }

    /// <summary>Creates a friend in two groups: the outer one leaps onto the island, and the inner one from there into the hole.</summary>
    private static SceneObject Friend(string animal, float phase) =>
        Group(Size, Size, Group(Size, Size, Figure(Stance.Eager.Of(animal), Size, phase, hops: false)).At(0, 0));
}
