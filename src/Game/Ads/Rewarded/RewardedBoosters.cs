/*
 * Decides whether coming back into a lost level is offered for a video, going by one configured
 * mode. The module keeps the count for the running level and hands it to the service, which loads
 * the configuration anew for each question and compares. InitializeAsync must subscribe before a
 * level is initialized, since that event sets the count to 1; UsePlayOn then raises it. The
 * installer joins the service to its save loader and binds both under their interfaces.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;

namespace Data.DataBaseNS
{
    /// <summary>How a lost level is paid for: with coins, with videos, or the first time with a video.</summary>
    public enum RewardedBoosterState { WithCoin = 0, Mix = 1, WithRewarded = 2 }

    public sealed class RewardedBoostersConfigDataModel : DataModel
    {
        public RewardedBoosterState playOn;
    }

    [Configured("RewardedBoostersConfigDataModel")]
    [LoadedAtStart(71)]
    public sealed class RewardedBoostersConfigData : ConfigurationData<RewardedBoostersConfigDataModel, RewardedBoostersConfigData>;

    public sealed class RewardedBoosterConfigDataSaveLoad : HolderSaveLoad<RewardedBoostersConfigDataModel, RewardedBoostersConfigData>;
}

namespace Nelvora.Game.Ads
{
    public interface IRewardedBoostersService
    {
        /// <param name="playCount">1 for the first time in a level.</param>
        bool ShouldShowRewardedPlayOn(int playCount);
        bool ShouldShouldRewardedPlayOnOneTime();
    }

    public sealed class RewardedBoosterService(ISaveLoadData<RewardedBoostersConfigDataModel> saveLoad) : IRewardedBoostersService
    {
        /// <summary>
        /// In Mix, count 1 gives true, and count 2, after one UsePlayOn, gives false. A stored
        /// value outside the enum falls into the last arm and is treated like coins.
        /// </summary>
        public bool ShouldShowRewardedPlayOn(int playCount) => saveLoad.Load().playOn switch
        {
            RewardedBoosterState.Mix => playCount < 2,
            RewardedBoosterState.WithRewarded => true,
            RewardedBoosterState.WithCoin or _ => false,
        };

        /// <summary>
        /// Looks at the mode alone, so in Mix it stays true even after the video has been used.
        /// </summary>
        public bool ShouldShouldRewardedPlayOnOneTime() => saveLoad.Load().playOn == RewardedBoosterState.Mix;
    }

    /// <summary>Counts how often the player has come back into the running level for a video.</summary>
    public sealed class RewardedBoostersModule(IRewardedBoostersService rewardedBoostersService) : IService, IPlayOnByVideo
    {
        /// <summary>
        /// The number of the next return, not of those already used. Until the first Initialize it
        /// is 0, which would let Mix offer two videos instead of one.
        /// </summary>
        private int playOnCount;

        public bool ShouldShowRewardedInterForPlayOn => rewardedBoostersService.ShouldShowRewardedPlayOn(playOnCount);
        public bool ShouldDecreaseOneRevive => rewardedBoostersService.ShouldShouldRewardedPlayOnOneTime();

        public Task InitializeAsync()
        {
            EventManager.LevelInitializeEvent += OnLevelInitialize;
            return Task.CompletedTask;
        }

        public Task DeinitializeAsync()
        {
            EventManager.LevelInitializeEvent -= OnLevelInitialize;
            return Task.CompletedTask;
        }

        public void Initialize() => playOnCount = 1;
        public void UsePlayOn() => playOnCount++;

        private void OnLevelInitialize(LevelEntranceDetails details) => Initialize();
    }

    [RootInstaller]
    public sealed class RewardedBoostersInstaller : IInstaller
    {
        public void InstallBindings(Container container)
        {
            container.BindMethod(static _ => new RewardedBoosterService(new RewardedBoosterConfigDataSaveLoad()))
                .As<IRewardedBoostersService>()
                .Single();
            container.Bind<RewardedBoostersModule>().AsInterfaces().AsSelf().Single();
        }
    }
}
