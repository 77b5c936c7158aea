namespace Nelvora.Game.Analytics;

/// <summary>How a player answers the question whether to give a level up.</summary>
public enum ButtonType
{
    QUIT = 0,
    RESTART = 1,
    PLAY = 2,
    CLOSE = 3,
    HOME = 4,
    PLAYON = 5,
    PURCHASE = 6,
    UNDO = 7,
}

public enum NewRetryFlowButtonType
{
    CloseButton = 0,
    PlayOnButton = 1,
    OutSideOfPopUp = 2,
    UndoButton = 3,
}
