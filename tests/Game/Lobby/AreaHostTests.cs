/*
 * Checks that the animal standing for the player is unique in the area scenery and at its feast. A
 * credentials service is put into the scene first and the scenery or popup is added after it.
 * Changes of the player's icon are then expected to show in the animals at once.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Feast;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;

namespace Nelvora.Game.Tests.Lobby;

public sealed class AreaHostTests
{
    [Fact]
    public void ThePlayersAnimalWelcomesThem_AndNobodyElseLooksLikeIt()
    {
        using var screens = new ScreenHost();
        var credentials = IdleService.Around(new LiveEventCredentialsDataSaveLoad()).Create<PlayerCredentialsService>();
        ShownAlone.In(screens.Game, credentials);
        var area = AreaScenery.Masters();
        screens.Game.World.Add(area);
        screens.Run(0.1f);
        Assert.Equal("bunny frog koala penguin tiger", Inhabitants());
        // With the default icon the player's animal is the tiger. The reference is kept because
        // its kind changes with each icon below.
        var host = area.GetAllInChildren<Animal>().Single(static animal => animal.Kind == "tiger");
        // Koala and frog already live here, so another animal has to change its kind, while the
        // panda is new. Five different kinds must remain each time.
        foreach (var (icon, animal) in ((int, string)[])[(6, "koala"), (4, "frog"), (1, "panda")])
        {
            credentials.UpdateCredentials("Mimi", icon);
            Assert.Equal(animal, host.Kind);
            Assert.Equal(5, Inhabitants().Split(' ').Distinct().Count());
        }

        // The names are sorted, since the order in the scene doesn't matter.
        string Inhabitants() => string.Join(' ', area.GetAllInChildren<Animal>().Select(static animal => animal.Kind).Order(StringComparer.Ordinal));
    }

    /// <summary>The bunny waters the flowers.</summary>
    [Fact]
    public void WhoWorksOnTheIslandIsNotThereTwice()
    {
        using var screens = new ScreenHost();
        var credentials = IdleService.Around(new LiveEventCredentialsDataSaveLoad()).Create<PlayerCredentialsService>();
        ShownAlone.In(screens.Game, credentials);
        var area = AreaScenery.Garden();
        screens.Game.World.Add(area);
        foreach (var icon in Enumerable.Range(0, 12))
        {
            credentials.UpdateCredentials("Mimi", icon);
            // Inactive animals count too, so a second bunny can't merely be hidden. The icon
            // number in the message names the failing case.
            Assert.True(
                area.GetAllInChildren<Animal>(includeInactive: true)
                    .Count(static animal => animal.Picture.StartsWith("bunny", StringComparison.Ordinal)) == 1,
                $"{icon}");
        }
    }

    [Fact]
    public void AtTheFeastThereIsOnlyOneAnimalLikeThePlayers()
    {
        using var screens = new ScreenHost();
        var credentials = IdleService.Around(new LiveEventCredentialsDataSaveLoad()).Create<PlayerCredentialsService>();
        credentials.UpdateCredentials("Mimi", 1);
        ShownAlone.In(screens.Game, credentials);
        var feast = screens.Open<AreaFeastPopup>(AreaFeastPopup.Garden());
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Area complete!")));
        // Icon 1 is the panda, and the feast must show exactly one.
        Assert.Single(feast.SceneObject.GetAllInChildren<Animal>(), static animal => animal.Kind == "panda");
    }
}
