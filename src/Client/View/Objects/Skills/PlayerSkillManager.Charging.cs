using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class PlayerSkillManager
{
    const int NoSkill = -1;

    void OnPlayerCreate(ClientObject player)
    {
        player.AddAttrCallback(Attr.curChargeSkillID, OnCurChargeSkillIDChanged);
        var component = m_componentDict[player.visualID] = new(player.visualID, player);
        component.PushSkill((int)player.QueryAttr(Attr.curChargeSkillID));
    }

    void OnPlayerRemove(ClientObject player) => Remove(player.visualID);

    void Remove(int id)
    {
        if (m_componentDict.Remove(id, out var component)) component.clientObject.RemoveAttrCallback(Attr.curChargeSkillID, OnCurChargeSkillIDChanged);
    }

    void OnCurChargeSkillIDChanged(AttrCallbackPara change)
    {
        if (SimClient.Instance?.clientObjFactory.GetClientObject(change.objId) is { } player && m_componentDict.TryGetValue(player.visualID, out var component))
            component.PushSkill((int)player.QueryAttr(Attr.curChargeSkillID));
    }

    /// <summary>The skills of one player.</summary>
    sealed class Component(int id, ClientObject clientObject)
    {
        public readonly ClientObject clientObject = clientObject;
        public readonly Dictionary<int, SkillState> skillStates = [];

        /// <summary>What the attribute said since the last frame.</summary>
        readonly Queue<int> m_queue = [];

        /// <summary>The last one begun, until it is broken.</summary>
        int m_lastSkillID = NoSkill;

        public int curChargeSkillID { get; private set; } = NoSkill;

        public void PushSkill(int skillId)
        {
            if (!m_queue.Contains(skillId)) m_queue.Enqueue(skillId);
        }

        public void ApplySkills()
        {
            while (m_queue.TryDequeue(out var skillId)) Charge(skillId);
        }

        void Charge(int skillId)
        {
            if (skillId == curChargeSkillID) return;
            curChargeSkillID = skillId;
            if (skillId == NoSkill)
            {
                if (m_lastSkillID >= 0) UseSkillMessage.Break(id, m_lastSkillID);
                m_lastSkillID = NoSkill;
            }
            if (skillId < 0) return;
            m_lastSkillID = skillId;
            var since = (int)clientObject.QueryAttr(Attr.curChargBeginTime);
            // Whole seconds.
            var stateTime = since >= 1 && ISimEngine.Instance is { } engine ? (engine.tick - since) / 1000 : 0;
            // It may be over already.
            if ((int)clientObject.QueryAttr(Attr.curChargeSkillID) >= 0) UseSkillMessage.Begin(id, skillId, stateTime);
        }
    }
}
