/*
 * Hands its base class the name "tickets" and the model type BlueHeartSystemModel.
 */
using Data.DataBaseNS;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Calendar;

public sealed class TicketsState(ILogger logger) : WholeModelsState(logger, "tickets", typeof(BlueHeartSystemModel));
