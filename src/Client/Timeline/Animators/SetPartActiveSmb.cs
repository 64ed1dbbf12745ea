namespace Skarn.Client;

/// <summary>Shows or hides a part of the model.</summary>
public sealed class SetPartActiveSmb : BaseSmb
{
    public string partName = "";
    public bool active;

    PartList? m_partList;

    protected override void OnBindSceneObject(Node go) => m_partList = go.Get<PartList>();

    protected override void Run(Animator animator) => m_partList?.SetPartActive(partName, active);
}
