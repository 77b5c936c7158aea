/*
 * Checks how UIData turns configured screen models, revamped templates and a toggle into its
 * dictionaries, and whether the game's real registry agrees with its screens. The first test
 * builds a small UIData by hand and calls CreateDictionary, after which the dictionaries can be
 * read. The second does the same with the data of ScreenRegistry and creates each screen from its
 * template.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.Screens;

public class UIDataTests
{
    /// <summary>
    /// With the toggle on, the last revamped entry that has a template wins ("second", not "first"
    /// or null), while prefabDictionary takes the goal's template instead.
    /// </summary>
    [Theory]
    [InlineData("", "old", "old")]
    [InlineData("new_board_ui", "second", "goal")]
    public void TogglesChooseTheTemplates(string toggle, string entry, string inPlay)
    {
        var data = new UIData
        {
            uiDataModels = [New("LobbyScreenLifeSystem", "x"), New("PlayScreen", "old")],
            uiConfig = new UIConfig
            {
                UIObjectsRevamp = [New("PlayScreen", "first"), New("PlayScreen", "second"), New("PlayScreen", null)],
                UIPlayScreenGoal = toggle.Length > 0 ? New("PlayScreen", "goal") : null,
                OldLobby = [new(NewLobbyComponents.CurrencyVisualizer, "panel")],
            },
        };
        data.CreateDictionary(new FakeToggles { On = { toggle } });
        Assert.Equal((entry, inPlay, "panel"),
            (data.screenDictionary["PlayScreen"].uiPrefab, data.prefabDictionary["PlayScreen"], data.currencyVisualizerContainer));
    }

    /// <summary>They are found by their templates, and opened by what they call themselves.</summary>
    [Fact]
    public void EveryScreenOfTheGameHasItsName()
    {
        using var host = new GameHost();
        GameParts.MakeKnown();
        var data = ScreenRegistry.Create();
        data.CreateDictionary(new FakeToggles());
        var screens = data.screenDictionary.Keys.Where(static name => !name.StartsWith("Sample"));
        // The dictionary's key serves as the template's name. A template without a Screen yields
        // null here and fails the comparison too.
        Assert.All(screens, static name => Assert.Equal(name, Templates.Create(name).Get<Screen>()?.GetName()));
        Assert.Contains("HoleGamePlayScreen", UILoader.GetScreensOfUiState(data, [UIState.NORMALSEQUENCE]));
        Assert.Equal(ScreenManager.LobbyScreen, data.navigationMenuItemModels[2].screenName);
    }

    private static UIDataModel New(string name, string? template) => new() { screenName = name, uiPrefab = template };
}
