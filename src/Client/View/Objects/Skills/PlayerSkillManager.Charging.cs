/*
 * Turns the charging attribute of a player into messages that a skill begins or breaks. PushSkill
 * queues the value of the moment, and ApplySkills later hands the values to Charge in order, so a
 * quick change between two calls is not lost.
 */
using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class PlayerSkillManager
{
    const int NoSkill = -1;

    /// <summary>The skills of one player.</summary>
    sealed class Component(int id, ClientObject clientObject)
    {
        public readonly Dictionary<int, SkillState> skillStates = [];

        /// <summary>What the attribute said since the last frame.</summary>
        readonly Queue<int> m_queue = [];

        /// <summary>The last one begun, until it is broken.</summary>
        int m_lastSkillID = NoSkill;

        public int curChargeSkillID { get; private set; } = NoSkill;

        public void PushSkill()
        {
            var skillId = (int)clientObject.QueryAttr(Attr.curChargeSkillID);
            // A value that is still waiting is not queued twice.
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
            // Only NoSkill breaks the last skill; another negative value becomes the current one
            // but sends nothing.
            if (skillId == NoSkill)
            {
                if (m_lastSkillID >= 0) UseSkillMessage.Break(id, m_lastSkillID);
                m_lastSkillID = NoSkill;
            }
            if (skillId < 0) return;
            m_lastSkillID = skillId;
            // Begun at 1000 with the engine at 3500, the state time is 2500 / 1000 = 2; without a
            // begin time or engine it is 0.
            var since = (int)clientObject.QueryAttr(Attr.curChargBeginTime);
            // Whole seconds.
            var stateTime = since >= 1 && ISimEngine.Instance is { } engine ? (engine.tick - since) / 1000 : 0;
            // It may be over already.
            if ((int)clientObject.QueryAttr(Attr.curChargeSkillID) >= 0) UseSkillMessage.Begin(id, skillId, stateTime);
        }
    }
}
