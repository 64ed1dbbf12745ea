using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Each shot is a timeline from the pool that always reaches its target. Its clips take the times that the simulation tells: those
/// of a <see cref="SummonOwnerPlayableTrack"/> command a summon of the shooter, and those of a <see cref="MovePlayableTrack"/>
/// behind it carry the shot from there to the target.
/// </summary>
public sealed class TraceBulletRuntime(int maxCount, string pool, BulletComponent bulletComponent, int state) : BulletRuntime
{
    readonly record struct TraceBulletInstance(PoolLoan Loan, Director Director, PoolLoan Target)
    {
        public bool IsOver => !Loan.Holds || !Director.IsPlaying;
    }

    readonly List<TraceBulletInstance> m_instances = [];

    public void Fire(Node source, Vector3 position, Quaternion rotation, Node target, float prepareTime, float hitTime)
    {
        if (m_instances.Count >= maxCount || ObjectPoolDatabase.Pop(pool, position, rotation) is not { } instance) return;
        if (instance.Get<Director>() is not { Timeline: { } timeline } director)
        {
            instance.Active = false;
            return;
        }
        instance.Get<PlayStateBehaviour>()?.state = state;
        Aim(director, timeline, source, target, prepareTime, hitTime);
        director.PlayOnActivation = false;
        director.Play();
        m_instances.Add(new(new(instance), director, new(target)));
    }

    static void Aim(Director director, TimelineAsset timeline, Node source, Node target, float prepareTime, float hitTime)
    {
        string? summonKey = null;
        foreach (var track in timeline.Tracks)
        {
            if (track is SummonOwnerPlayableTrack)
            {
                director.Bind(track, source);
                foreach (var clip in track.Clips)
                {
                    clip.Duration = hitTime;
                    if (clip is not CommandSummonClip command) continue;
                    summonKey = command.key;
                    director.Refer(command.targetRef, target);
                }
            }
            else if (track is MovePlayableTrack)
            {
                foreach (var clip in track.Clips)
                {
                    (clip.Start, clip.Duration) = (prepareTime, hitTime);
                    if (clip is not MoveToTargetObjectPlayableClip move) continue;
                    director.Refer(move.sourceRef, summonKey == null ? null : FindSummon(source, summonKey));
                    director.Refer(move.targetRef, target);
                    break;
                }
            }
        }
    }

    static Node? FindSummon(Node source, string key)
    {
        var summon = new SummonTransformEventData(key);
        source.Send<ISummonHandler>(handler => handler.GetTransform(summon));
        return summon.transform;
    }

    public override void OnUpdate()
    {
        for (var i = m_instances.Count - 1; i >= 0; i--)
        {
            var shot = m_instances[i];
            if (!shot.IsOver) continue;
            if (shot.Target.Instance is { } target) bulletComponent.Hit(target.Position, target.Rotation);
            shot.Loan.Return();
            m_instances.RemoveAt(i);
        }
    }

    public override void Dispose()
    {
        foreach (var shot in m_instances) shot.Loan.Return();
        m_instances.Clear();
    }
}
