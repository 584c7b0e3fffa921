using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Donations;

/// <summary>The row with which a player asks for help with a patient.</summary>
[DynamoDBTable("TreatmentHelpPackage1")]
public sealed class TreatmentHelpPackageModel : ITransaction<TreatmentHelpPackageModel>
{
    [DynamoDBHashKey, JsonRequired] public string SaveID = null!;
    [DynamoDBRangeKey] public long PatientID;

    /// <summary>The requested medicines with their amounts, such as "Syrop(1),3;Pill(0),1;".</summary>
    public string? UnparsedMedicinesGoals;

    public List<string> FriendsIds = [];

    public string GetKey() => string.Create(CultureInfo.InvariantCulture, $"{SaveID}{PatientID}");
    public string Stringify() => RowJson.Write(this);
    public static TreatmentHelpPackageModel Parse(string text) => RowJson.Read<TreatmentHelpPackageModel>(text);
}

/// <summary>The row for a medicine that was given to a patient. It only counts while there is a request for that patient.</summary>
[DynamoDBTable("TreatmentHelpCure1")]
public sealed class TreatmentHelpCureModel : ITransaction<TreatmentHelpCureModel>
{
    [DynamoDBHashKey, JsonRequired] public string SaveID = null!;
    [DynamoDBRangeKey] public long ID;
    public long PatientID;

    [DynamoDBProperty(typeof(MedicineRefConverter)), JsonConverter(typeof(MedicineJsonConverter))]
    public MedicineRef? Medicine;

    public int Amount;
    public string? HelperSaveID;
    public bool IsFbFriend;
    public bool SendPush;

    public string GetKey() => string.Create(CultureInfo.InvariantCulture, $"{SaveID}{PatientID}{ID}");
    public string Stringify() => RowJson.Write(this);
    public static TreatmentHelpCureModel Parse(string text) => RowJson.Read<TreatmentHelpCureModel>(text);
}

/// <summary>Converts rows of the cloud tables to single lines of JSON, which are kept in the player's save, and back.</summary>
static class RowJson
{
    static readonly JsonSerializerOptions optionsWithFields = new() { IncludeFields = true, RespectNullableAnnotations = true };

    public static string Write<T>(T row) => JsonSerializer.Serialize(row, optionsWithFields);

    /// <exception cref="JsonException">Thrown if the text can't be read as a row of this type.</exception>
    public static T Read<T>(string text) => JsonSerializer.Deserialize<T>(text, optionsWithFields) ?? throw new JsonException("An empty row");
}

/// <summary>Reads and writes a medicine as an object such as <c>{"type":3,"id":1,"hintAmount":0}</c>.</summary>
sealed class MedicineJsonConverter : JsonConverter<MedicineRef>
{
    sealed record Fields(int type, int id, int hintAmount);

    public override MedicineRef? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<Fields>(ref reader) is { } named ? new((MedicineType)named.type, named.id, named.hintAmount) : null;

    public override void Write(Utf8JsonWriter writer, MedicineRef value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, new Fields((int)value.type, value.id, value.hintAmount));
}
