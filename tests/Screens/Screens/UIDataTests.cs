/*
 * Checks that UIData.CreateDictionary picks each screen's template according to the toggles that
 * are on.
 */
using Nelvora.Game.Screens.Registry;

namespace Nelvora.Game.Tests.Screens;

public class UIDataTests
{
    /// <summary>
    /// With new_board_ui on, the later of two entries for PlayScreen wins and the one without a
    /// template is passed over, giving "second". The goal template goes to prefabDictionary alone,
    /// so the two dictionaries differ.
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

    private static UIDataModel New(string name, string? template) => new() { screenName = name, uiPrefab = template };
}
