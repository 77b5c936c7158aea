using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Balance;

namespace Quillfen.Nelvora.States;

public sealed class UserLevelState : StateServiceBase<LevelStateData>
{
    public UserLevelState(ILogger logger) : base(logger) => DataModelScope = [typeof(PlayerModel), typeof(LifeSystemModel), typeof(HoleGameData)];

    public override string Domain => "level";
    public override bool IsMigratedFromLegacy => true;

    protected override LevelStateData SerializeInternal(IDataModelProvider provider)
    {
        var (player, lives, hole) = (provider.Get<PlayerModel>()!, provider.Get<LifeSystemModel>()!, provider.Get<HoleGameData>()!);
        return new LevelStateData
        {
            Level = player.Progress,
            egtLevel = player.Round,
            Life = new LifeStateData(
                lives.CurrentLifeCount, StateTimeUtility.ToUnixTimeMillisecondsSafe(lives.RefillStartTime),
                StateTimeUtility.ToUnixTimeMillisecondsSafe(lives.limitlessLifeStartTime), lives.limitlessLifeStartTimeUTC, lives.limitlessLifeDuration, lives.lifeQueue),
            FreeBombUsage = hole.FreeBombUsage,
            TotalScore = hole.TotalStarsAmount,
        };
    }

    protected override void Deserialize(LevelStateData data, IDataModelProvider provider)
    {
        var (player, lives, hole) = (provider.Get<PlayerModel>()!, provider.Get<LifeSystemModel>()!, provider.Get<HoleGameData>()!);
        (player.Progress, player.Round) = (data.Level, data.egtLevel);
        var life = data.Life ?? throw new InvalidDataException("The lives are missing.");
        lives.CurrentLifeCount = life.LifeCount;
        lives.RefillStartTime = StateTimeUtility.ToLocal(life.RefillStartTime);
        lives.limitlessLifeStartTime = StateTimeUtility.ToLocal(life.LimitlessLifeStartTime);
        lives.limitlessLifeStartTimeUTC = life.LimitlessLifeStartTimeUTC;
        (lives.limitlessLifeDuration, lives.lifeQueue) = (life.LimitlessLifeDuration, life.LifeQueue);
        (hole.FreeBombUsage, hole.TotalStarsAmount) = (data.FreeBombUsage, data.TotalScore);
    }
}
