using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Settings;

/// <summary>Shows who plays, so that a player can tell it to the support.</summary>
public sealed class PlayerIdDisplayer(Text playerIdText) : Component
{
    public void Activate(string metricSource, string analyticSource, bool includeTitle)
    {
        var id = ServiceLocator.Get<IUserInfo>()?.UserId ?? "";
        playerIdText.Value = includeTitle ? $"ID: {id}" : id;
    }
}
