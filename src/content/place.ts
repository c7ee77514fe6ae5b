export interface PlaceRecord {
  name: string;
  displayName: string;
  latitude: number;
  longitude: number;
  country?: string;
}
