using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Epidemic;

/// <summary>A row in the cloud tables with which a player asks friends to pack a box.</summary>
[DynamoDBTable("PackageHelpRequest")]
public sealed class PackageHelpRequest : BaseHelpRequest
{
    /// <summary>The number of the box. In each outbreak, the numbers start at 0.</summary>
    [DynamoDBRangeKey] public string BoxID = null!;

    [DynamoDBIgnore] public override string Place { get => BoxID; set => BoxID = value; }
}
