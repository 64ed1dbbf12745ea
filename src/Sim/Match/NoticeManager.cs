namespace Skarn.Sim;

/// <summary>Sends the mode's notices at their times, which count from the scene's creation.</summary>
public sealed class NoticeManager : ISimLogic
{
    public override bool Init()
    {
        Engine.RegEventCallback(LogicType.scene, SimEventType.onCreate, OnSceneCreate);
        return true;
    }

    void OnSceneCreate(object? sender, SimObjectEventArgs e)
    {
        for (var index = 0; index < Config.noticeConfigLists.Count; index++)
        {
            var time = Config.noticeConfigLists[index].frameTime;
            if (time == 0) Send(index);
            else Engine.AddHeartOnce(e.objId, HB_CreateEvent, time, index);
        }
    }

    void HB_CreateEvent(ObjectID scene, int sepTime, VarList paras) => Send(paras.GetInt32(0));

    static void Send(int index)
    {
        var notice = Config.noticeConfigLists[index];
        Engine.SendView(SimCustomID.setNotice, notice.type, notice.key, notice.content, notice.posX, notice.posZ);
    }
}
