/*
 * Checks that onlookers who are also contestants are replaced by other animals that cheer in the
 * same way.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Tests.Credentials;

public class OnlookersTests
{
    [Fact]
    public void ContestantsAreNotAmongTheOnlookers()
    {
        using var host = new GameHost();
        string[] animals = host.Part<ContentResources>().Load<string[]>("avatars")!, crowd = [animals[0], animals[1], animals[2]];
        var onlookers = host.World.Add(
            Pieces.Group(0, 0, [.. crowd.Select(static animal => Pieces.Figure(Stance.Cheering.Of(animal), 300, phase: 0))]));

        // Animals 0 and 2 stand in the crowd and must go. Animal 5 doesn't, but it must not come
        // in as a replacement.
        onlookers.GiveWay(0, 2, 5);

        List<Animal> there = [];
        onlookers.GetAllInChildren(there);
        Assert.Equal(crowd[1], there[1].Kind);
        // Except also drops duplicates, so 3 means three different animals, none of them a
        // contestant.
        Assert.Equal(3, there.Select(static onlooker => onlooker.Kind).Except([animals[0], animals[2], animals[5]]).Count());
        Assert.All(there, static onlooker => Assert.Equal(Stance.Cheering.Of(onlooker.Kind), onlooker.Picture));
    }
}
