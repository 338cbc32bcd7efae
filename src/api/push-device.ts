import { endpoint } from './endpoints'

export interface PushClientRequest {
  /** The device's id at the push service. */
  clientId: string
}

export interface PushDeviceRegistration extends PushClientRequest {
  /** Token of the call notifications, '' when there is none. */
  voipToken: string
  platform: string
  app: 'buyer' | 'dealer'
}

export interface PushDeviceEndpoints {
  'POST /user/push-device': { body: PushDeviceRegistration }
  'DELETE /user/push-device': { body: PushClientRequest }
}

export const registerPushDevice = endpoint('POST /user/push-device')
export const unregisterPushDevice = endpoint('DELETE /user/push-device', undefined, {
  outlivesSession: true,
})
