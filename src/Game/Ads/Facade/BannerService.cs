/*
 * Stores in which kinds of levels a banner may be visible, and answers that question for a given
 * game state. BannerService picks the flag that belongs to the state and reads it through
 * BannerConfigRepository, which loads the model for each question. Changes go through the
 * repository as well; the service itself only reads.
 */
using Data.DataBaseNS;
using Nelvora.Core;

namespace Data.DataBaseNS
{
    /// <summary>The kinds of levels in which a banner may be visible.</summary>
    public sealed class BannerConfigDataModel : DataModel
    {
        /// <summary>
        /// Both start as true, so a new model allows banners in both kinds of levels.
        /// </summary>
        public bool isOpenInNormalSequence = true, isOpenInDaily = true;
    }

    [Configured("BannerConfigDataModel")]
    [LoadedAtStart(61)]
    public sealed class BannerConfigData : ConfigurationData<BannerConfigDataModel, BannerConfigData>;

    public sealed class BannerConfigDataSaveLoad : HolderSaveLoad<BannerConfigDataModel, BannerConfigData>;
}

namespace Nelvora.Game.Ads
{
    public interface IBannerConfigRepository
    {
        void SaveIsOpenInNormalSequence(bool isOpen);
        void SaveIsOpenInDaily(bool isOpen);
        bool GetIsOpenInNormalSequence();
        bool GetIsOpenInDaily();
    }

    public sealed class BannerConfigRepository(ISaveLoadData<BannerConfigDataModel> saveLoad) : IBannerConfigRepository
    {
        public void SaveIsOpenInNormalSequence(bool isOpen) => Change(model => model.isOpenInNormalSequence = isOpen);
        public void SaveIsOpenInDaily(bool isOpen) => Change(model => model.isOpenInDaily = isOpen);
        public bool GetIsOpenInNormalSequence() => saveLoad.Load().isOpenInNormalSequence;
        public bool GetIsOpenInDaily() => saveLoad.Load().isOpenInDaily;

        /// <summary>
        /// Saves the whole model, not one flag. It has to be loaded first, or saving one flag would
        /// overwrite the other with its default.
        /// </summary>
        private void Change(Action<BannerConfigDataModel> change)
        {
            var model = saveLoad.Load();
            change(model);
            saveLoad.Save(model);
        }
    }

    public interface IBannerService
    {
        bool GetIsOpenInNormalSequence();
        bool GetIsOpenInDaily();
        bool GetIsBannerOpenByGameState(GameState targetGameState);
    }

    public sealed class BannerService : IBannerService
    {
        private readonly BannerConfigRepository _repository = new(new BannerConfigDataSaveLoad());

        public bool GetIsOpenInNormalSequence() => _repository.GetIsOpenInNormalSequence();
        public bool GetIsOpenInDaily() => _repository.GetIsOpenInDaily();

        /// <summary>
        /// Only the two kinds of levels depend on the configuration. There is no default arm, so a
        /// state without an arm here throws when it is asked for; a new GameState needs its own.
        /// </summary>
        public bool GetIsBannerOpenByGameState(GameState targetGameState) => targetGameState switch
        {
            GameState.DAILYQUEST => GetIsOpenInDaily(),
            GameState.NORMALSEQUENCE => GetIsOpenInNormalSequence(),
            GameState.LOBBY or GameState.NOTINITIALIZED => true,
        };
    }
}
