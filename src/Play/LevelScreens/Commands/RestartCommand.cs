using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Lives;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>A lost level begins again with <see cref="RestartEndPointCommand"/>. This one takes a life, and offers the level once more.</summary>
public sealed class RestartCommand(ButtonLocation buttonLocation, GameState gameState)
{
    private readonly ShowPreLevelPopupCommand _showPreLevelPopupCommand = NelvoApplication.RootContainer.Resolve<ShowPreLevelPopupCommand>();

    public ButtonLocation ButtonLocation => buttonLocation;

    public void Execute() => ExecuteAsync().Forget();

    private async Task ExecuteAsync()
    {
        new LooseLifeCommand().Execute();
        await CheckInternetWithRaceCommand.CreateAsyncTask();
        await _showPreLevelPopupCommand.ExecuteAsync(gameState, ButtonLocation.Other, isFromContinue: false, gameState);
    }
}
