using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.Levels;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>Shows one after another the things that the player would lose. Only used if <c>are_you_sure_new_logic</c> is false.</summary>
public sealed class FailScreenContentFlow(params FailScreenContent[] failScreenContents)
{
    private int currentStep = -1;
    private FailScreenContent? previousContent;
    private bool _hasEnded;

    public void Initialize()
    {
        currentStep = -1;
        previousContent = null;
        _hasEnded = false;
        Array.ForEach(failScreenContents, static content => content.Deactivate());
    }

    /// <summary>Shows the next thing that applies; false when there is none left.</summary>
    public bool ActivateNextStep()
    {
        do
            currentStep = Math.Min(currentStep + 1, failScreenContents.Length);
        while (currentStep < failScreenContents.Length && !failScreenContents[currentStep].ShouldDisplay());
        if (currentStep == failScreenContents.Length)
            return false;
        previousContent?.Deactivate();
        previousContent = failScreenContents[currentStep];
        previousContent.Activate();
        return true;
    }

    /// <summary>Shows the next thing. After the last one, the button does what it stands for, once.</summary>
    public void ActivateNextStep(BaseFailScreenContentFlowButton button)
    {
        if (!_hasEnded && !ActivateNextStep())
            OnAllStepsDone(button);
    }

    private void OnAllStepsDone(BaseFailScreenContentFlowButton button)
    {
        _hasEnded = true;
        button.OnSequenceCompleted();
        SignalBus.Get<LevelConcludedSignal>().Invoke();
    }

    public string GetCurrentContentFlowName() =>
        currentStep >= 0 && currentStep < failScreenContents.Length ? failScreenContents[currentStep].GetName() : "";
}

/// <summary>Leads through what would be lost, in a usual level or in a daily one. Only used if <c>are_you_sure_new_logic</c> is false.</summary>
public sealed class FailScreenContentFlowController
{
    private readonly FailScreenContentFlow normalContentFlow, dailyContentFlow;
    private FailScreenContentFlow contentFlow;

    /// <param name="parent">All that may be shown stands in it.</param>
    /// <param name="isOver">True if the level is over, false if the player wants to leave it.</param>
    /// <param name="first">Shown before everything else.</param>
    public FailScreenContentFlowController(SceneObject parent, bool isOver, params FailScreenContent[] first)
    {
        var (mission, tournament) = (new GenericProgressFailScreenContent(), new TournamentFailScreenContent());
        FailScreenContent[] normal =
        [
            .. first, new GoldenTileFailScreenContent(mission, tournament), mission, tournament,
            new LevelWinStreakFailScreenContent(), new CoreWinStreakFailScreenContent(),
            new WinStreakMissedOpportunityFailScreenContent(), new WinStreakFailScreenContent(),
            new SuperBoosterFailScreenContent(), new LifeFailScreenContent(isOver),
        ];
        var ticket = new LifeFailScreenContent(isOver, "ticket", "You will lose a ticket!");
        foreach (var content in normal.Append(ticket))
            parent.Add(content.Top(0));
        normalContentFlow = new(normal);
        dailyContentFlow = new([.. first, ticket]);
        contentFlow = normalContentFlow;
    }

    public void PrepareContentFlow(GameState gameState)
    {
        normalContentFlow.Initialize();
        dailyContentFlow.Initialize();
        contentFlow = gameState == GameState.DAILYQUEST ? dailyContentFlow : normalContentFlow;
        contentFlow.ActivateNextStep();
    }

    /// <param name="button">The one that was pressed.</param>
    /// <param name="report">Hears what was seen when it was pressed.</param>
    /// <param name="movesOn">Some buttons answer at once.</param>
    public void OnButtonClicked(BaseFailScreenContentFlowButton button, Action<ButtonType, string> report, bool movesOn)
    {
        report(button.GetButtonType(), GetCurrentContentFlowName());
        if (movesOn)
            contentFlow.ActivateNextStep(button);
    }

    public string GetCurrentContentFlowName() => contentFlow.GetCurrentContentFlowName();
}
