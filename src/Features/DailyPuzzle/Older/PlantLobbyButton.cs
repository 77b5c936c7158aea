/*
 * Shows the month's plant in the lobby with a countdown to midnight, and opens the plant popup
 * when pressed. The button creates the label and hands it to a countdown component, which rewrites
 * it on each frame. Construct gives both the same quest and must run before a press, which asks
 * that quest for the date to open.
 */
using Data.GameItems;
using DefaultNamespace;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using UI.Plant.PlantPopUpNS;
using static Nelvora.Game.Presentation.Theme.Pieces;
using TimeProvider = Core.TimeProvider;

namespace UI.Plant;

/// <summary>The lobby's way to the month's plant. Only used if <c>new_daily_puzzle</c> is false.</summary>
public sealed class PlantLobbyButton : Component
{
    private readonly Image image;
    private readonly PlantLobbyButtonCountDown plantLobbyButtonCountDown;
    private IPlantQuest _quest = null!;

    [Template("PlantLobbyButton")]
    public PlantLobbyButton()
    {
        var note = Label("", Number.At(50), 170);
        Pressable(Group(170, 210, image = Icon(PlantStages.Seed, 150).Top(0), note.Bottom(0)), "plant", OnClick).SceneObject.With(this);
        SceneObject.Add(plantLobbyButtonCountDown = new PlantLobbyButtonCountDown(note));
    }

    [Inject]
    public void Construct(IPlantQuest quest) => plantLobbyButtonCountDown.Quest = _quest = quest;

    public void Initialize(bool isActive, int plantId, int currentStage)
    {
        SceneObject.Active = isActive;
        if (!isActive)
            return;
        plantLobbyButtonCountDown.Refresh();
        // If no container is found for the plant id, the sprite becomes null instead of keeping
        // the former picture.
        image.Sprite = PlantStagesContainer.GetPlantStagesContainer(plantId)?.GetPlantStageSprite(currentStage);
    }

    public void OnClick() => UIContainer.Instance?.screenManager?.OpenScreen(
        PlantPopUp.ScreenName,
        new PlantPopUpArguments(_quest.GetClosestAvailableDateTime(), playAnimations: false, _quest.IsAllDaysCompleted()));
}

/// <summary>How long today's quest can still be won.</summary>
public sealed class PlantLobbyButtonCountDown(LocalizedText countDownText) : Component, IEachFrame
{
    /// <summary>
    /// The second now on the label. A real remainder is never negative, so -1 forces the next
    /// write.
    /// </summary>
    private int remainingSecondsLast = -1;

    public IPlantQuest? Quest { get; set; }

    public void EachFrame() => Refresh();

    public void Refresh()
    {
        var now = TimeProvider.Current.Now;
        if (Quest?.IsDayCompleted(now.Date) == true)
        {
            remainingSecondsLast = -1;
            countDownText.SetLocalization("DAILY", "DAILY");
            return;
        }
        // Cut to whole seconds: at 21:30:15 this is 8985, which TextOf writes as 02:29:45. At
        // midnight itself it is 86400, or 24:00:00.
        var seconds = (int)now.Date.AddDays(1).Since(now).TotalSeconds;
        if (seconds != remainingSecondsLast)
            countDownText.SetNonLocalizedText(TextOf(remainingSecondsLast = seconds));
    }

    public static string TextOf(int seconds) => $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";
}
