using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

// What the player does. Nothing of it happens here: it comes back in a frame, for everybody.
public sealed partial class NetBattleManager
{
    readonly ISimOperation[] orderWaitSendOperations = ISimOperation.CreateAll();
    readonly StoreArchive operationMessageWriter = new(1024);

    /// <summary>The one operation of that type, with the values of the last time: set all, then send it.</summary>
    public ISimOperation GetOperation(SimOperationType type) => orderWaitSendOperations[(int)type];

    /// <summary>False when it was not sent: the battle does not run, or the mirror is behind it.</summary>
    public bool SendOperation(ISimOperation operation)
    {
        if (SimClient.Instance is not { simClientState: SimClientState.running } || NetBattleInfo.Instance is not { battleState: BattleState.running }) return false;
        operationMessageWriter.Seek(0);
        operationMessageWriter.WriteInt8((byte)operation.opType);
        operation.Serialize(operationMessageWriter);
        return NetClient.Sender.frameData(operationMessageWriter.GetData(), 0, operationMessageWriter.GetLength());
    }

    /// <summary>Nothing for who is no game master: the server would refuse it.</summary>
    public void AddGMCommand(SimOperationGMCommand.GmCommand command)
    {
        if (!NetManager.Instance.isGameMaster) return;
        Logger.Debug("添加GMCommand " + (int)command.command);
        var operation = (SimOperationGMCommand)GetOperation(SimOperationType.GMCommand);
        operation.commands.Clear();
        operation.commands.Add(command);
        SendOperation(operation);
    }
}
