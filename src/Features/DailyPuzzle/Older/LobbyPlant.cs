/*
 * Puts the plant button into the lobby and decides at initialization whether it shows. The toggle
 * must be off and QuestData must agree; the plant and its growth stage are then looked up for
 * today. Construct has to run before Initialize, which reads both injected fields.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Engine.Views;
using Nelvora.Game.Calendar;
using Nelvora.Game.Lobby.Pages;
using UI.Plant;
using static Nelvora.Game.Presentation.Theme.Pieces;
using TimeProvider = Core.TimeProvider;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>The plant of the older calendar's month, in the lobby. Only used if <c>new_daily_puzzle</c> is false.</summary>
public sealed class LobbyPlant : LobbyWidget
{
    private readonly PlantLobbyButton _button = new();
    private DailyQuestService _quest = null!;
    private IConfigDefaultsService _toggles = null!;

    [Template(Place + "Plant")]
    public LobbyPlant() => Group(170, 210, _button.At(0, 0)).Left(28, -80).With(this);

    [Inject]
    public void Construct(DailyQuestService quest, IConfigDefaultsService toggles) => (_quest, _toggles) = (quest, toggles);

    public override void Initialize()
    {
        // Read once, so that the plant and its stage can't fall on two different days around
        // midnight.
        var today = TimeProvider.Current.Now;
        _button.Initialize(
            !_toggles.GetToggle("new_daily_puzzle") && QuestData.ShouldShowPlantButtonAtLobby(),
            _quest.GetTargetPlantId(today),
            QuestData.GetCurrentStage(today));
    }
}
