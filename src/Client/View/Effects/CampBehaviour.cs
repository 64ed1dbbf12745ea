using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Something of the scene that belongs to a camp, and looks different to friend and enemy.</summary>
public sealed class CampBehaviour : Component
{
    public CampType m_camp = CampType.None;
    public EventList onSameCamp = new();
    public EventList onDifferentCamp = new();

    [System.Text.Json.Serialization.JsonIgnore]
    public CampType Camp
    {
        get => m_camp;
        set
        {
            if (m_camp == value) return;
            m_camp = value;
            OnCampChange();
        }
    }

    protected override void OnCreated()
    {
        CampManager.campChangeEvent += OnWorldCampChanged;
        OnCampChange();
    }

    protected override void OnDestroyed() => CampManager.campChangeEvent -= OnWorldCampChanged;

    void OnWorldCampChanged(CampType camp) => OnCampChange();

    void OnCampChange()
    {
        if (m_camp == CampType.None) return;
        (m_camp == CampManager.camp ? onSameCamp : onDifferentCamp).Raise();
    }
}
