using Nelvora.Game.Screens.Registry;

namespace Nelvora.Game.Tests.Screens;

public class UIDataTests
{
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

    [Fact]
    public void EveryScreenOfTheGameHasItsName()
    {
        var data = ScreenRegistry.Create();
        data.CreateDictionary(new FakeToggles());
        Assert.Equal(77, data.screenDictionary.Count);
        Assert.Equal(Nelvora.Game.Screens.ScreenManager.LobbyScreen, data.navigationMenuItemModels[2].screenName);
        Assert.True(data.screenDictionary["PiggyBankPopUp"].IsAddressable);
    }

    private static UIDataModel New(string name, string? template) => new() { screenName = name, uiPrefab = template };
}
