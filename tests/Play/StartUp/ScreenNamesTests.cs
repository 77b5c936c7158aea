/*
 * Creates every registered screen from its template and compares the name it gives itself with its
 * key in the registry, since a mismatch would let a screen be found but not opened.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.StartUp;

public class ScreenNamesTests
{
    /// <summary>Screens are found by their templates, and opened by their own names.</summary>
    [Fact]
    public void EveryScreenOfTheGameHasItsName()
    {
        using var host = new GameHost();
        // Comes before the templates are used, which need the game's parts to be known.
        GameParts.MakeKnown();
        var data = ScreenRegistry.Create();
        data.CreateDictionary(new FakeToggles());
        // Keys that start with Sample are exempt from the rule.
        var screens = data.screenDictionary.Keys.Where(static name => !name.StartsWith("Sample"));
        Assert.All(screens, static name => Assert.Equal(name, Templates.Create(name).Get<Screen>()?.GetName()));
        Assert.Contains("HoleGamePlayScreen", UILoader.GetScreensOfUiState(data, [UIState.NORMALSEQUENCE]));
        Assert.Equal(ScreenManager.LobbyScreen, data.navigationMenuItemModels[2].screenName);
    }
}
