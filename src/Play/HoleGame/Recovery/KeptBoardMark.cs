using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Recovery;

/// <summary>Remembers the board of an interrupted level, since an update may have changed it.</summary>
public sealed class KeptBoardMark(Lazy<IHoleGameController> game) : ILevelRecoveryStateCustomData
{
    public string LevelRecoveryDomain => LevelRecoveryCons.BoardDomain;
    public JToken? Serialize() => game.Value.CurrentLevelLayout is { } layout ? new JValue(layout.Mark) : null;
}
